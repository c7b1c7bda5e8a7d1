#pragma once

#include "core/ComponentSingleton.h"
#include "core/ViewBase.h"
#include "core/ViewRequest.h"

#include <map>
#include <memory>
#include <vector>

namespace engine {
class Camera;
class Template;
} // namespace engine

namespace vistoro {

class ViewAttribute;

/// Owns every screen of the game. Others ask for views by class:
///
///     ViewMgr::Instance()->ShowView<LevelPauseView>();
///     ViewMgr::Instance()->ShowView<GameRateView>({ .data = ViewDatas::Of(mapID), .closed = goOn });
///     ViewMgr::Instance()->CloseView<LoadingView>();
///
/// The first request loads the view's template; requests that come meanwhile wait for
/// the same load. A view whose template is missing or broken costs an error line, and
/// whoever asked goes on: see `ViewRequest`.
///
/// The back key goes to the view in front. Views closed underneath the last one stay on
/// the stack until they surface.
class ViewMgr : public ComponentSingleton<ViewMgr> {
public:
    static void Describe(engine::Type<ViewMgr>& type);

    using View = engine::Ref<ViewBase>;

    /// Fills the tables. Weak devices need the memory elsewhere and pre-load no views.
    void InitViewMgr(bool preLoads);
    bool IsCacheFinish() const { return isCacheFinish; }

    template <class T> void ShowView(ViewRequest<T> request = {}) { ShowView(engine::TypeOf<T>(), Plain(request)); }
    void ShowView(const engine::TypeInfo& viewType, ViewRequest<> request = {});
    /// Loads and initialises a view without showing it.
    template <class T> void LoadView(ViewRequest<T> request = {}) { LoadView(engine::TypeOf<T>(), Plain(request)); }
    void LoadView(const engine::TypeInfo& viewType, ViewRequest<> request = {});

    /// The player goes elsewhere: what was asked for until now and is still loading comes too late.
    void ForgetLoading() { ++place; }

    template <class T> void CloseView() { CloseView(engine::TypeOf<T>()); }
    template <class T> void TryCloseView() { TryCloseView(engine::TypeOf<T>()); } ///< only when it is shown
    void CloseView(const engine::TypeInfo& viewType);
    void TryCloseView(const engine::TypeInfo& viewType);

    /// The loaded view, shown or not, or none.
    template <class T> engine::Ref<T> GetView() const { return dynamic_cast<T*>(GetView(engine::TypeOf<T>()).Get()); }
    View GetView(const engine::TypeInfo& viewType) const;
    template <class T> bool IsViewShow() const { return IsViewShow(engine::TypeOf<T>()); }
    bool IsViewShow(const engine::TypeInfo& viewType) const;
    static View GetTopView();
    View TopShownView() const; ///< the same, but for one that has just closed and tells of it
    /// Nothing lies over this view, and nothing that the player has asked for is about to.
    bool IsInFront(const engine::TypeInfo& viewType) const;

    /// The template of a view; none when it cannot be loaded.
    static void LoadKeyedView(const ViewAttribute& attribute,
        engine::Callback<void(const engine::Ref<engine::Template>&)> loaded, bool isSync = false);

    /// A view says that it has closed.
    void RemoveView(const View& view, bool isKept);
    void ClearStackTopCloseView();

    void SetLoading(const engine::TypeInfo& viewType);
    void RemoveLoading(const engine::TypeInfo& viewType);
    bool ViewIsLoading(const engine::TypeInfo& viewType) const;
    bool IsAnyLoading() const { return !loadingView.empty(); }

    using ViewTable = std::map<const engine::TypeInfo*, View>;
    const ViewTable& LoadedViewDict() const { return loadedViewDict; }
    engine::Transform& ViewRoot() const { return GetTransform(); }
    /// Shows the views; turns screen points into places on them.
    static engine::Ref<engine::Camera> ViewCamera();
    /// Where pooled pieces of views are parked.
    static engine::Ref<engine::RectTransform> ViewPool();
    engine::Ref<engine::RectTransform> LayerRoot(EViewLayer layer) const;

    static bool DisableBack();
    static void SetDisableBack(bool isDisabled); ///< true: the back key does nothing

    void OnUpdate() override;

private:
    struct ShownView {
        const engine::TypeInfo* type; // outlives the view
        View view;
    };

    /// The request as it looks to those who don't know the class.
    template <class T> static ViewRequest<> Plain(const ViewRequest<T>& request)
    {
        const auto plain = [](const typename ViewRequest<T>::ViewCallback& callback) -> ViewRequest<>::ViewCallback {
            if (!callback) {
                return {};
            }
            return [callback](const View& view) { callback(dynamic_cast<T*>(view.Get())); };
        };
        return { request.data, plain(request.before), plain(request.opened), request.closed, request.failed,
            request.isDue, request.isSync };
    }

    View FrontView() const;
    void ShowLoaded(const View& view, const ViewRequest<>& request);
    void ServeWaiting(const engine::TypeInfo& viewType, const engine::Ref<engine::Template>& source);
    View MakeView(const engine::TypeInfo& viewType, const engine::Ref<engine::Template>& source) const;
    /// Puts a new view in its place and in the table.
    void Adopt(const engine::TypeInfo& viewType, const View& view, const ViewRequest<>& request);
    engine::Task<> PreCacheViews();

    engine::Ref<engine::RectTransform> ViewLayer_BackgroundRoot, ViewLayer_FixedRoot, ViewLayer_LevelRoot,
        ViewLayer_PopRoot, ViewLayer_TutorialRoot, ViewLayer_TipRoot, ViewLayer_TransitionRoot, ViewLayer_CacheRoot,
        TransViewPool;

    std::map<EViewLayer, engine::Ref<engine::RectTransform>> viewLayerDict;
    std::vector<std::pair<const engine::TypeInfo*, const ViewAttribute*>> viewAttributeDict; // in order of registration
    ViewTable loadedViewDict; // initialised
    ViewTable cacheViewDict; // pre-loaded, not initialised yet
    std::vector<ShownView> showViewStack; // the last one is on top
    std::vector<const engine::TypeInfo*> loadingView;
    std::map<const engine::TypeInfo*, std::vector<ViewRequest<>>> waitingRequests; // for a running load
    int place = 0; // where the player is: another number after each `ForgetLoading`
    bool isCacheFinish = false;
    int cacheCount = 0; // pre-loads still to come
};

} // namespace vistoro
