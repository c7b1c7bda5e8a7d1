#pragma once

#include "core/ComponentSingleton.h"
#include "core/ViewBase.h"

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
///     ViewMgr::Instance()->CloseView<LoadingView>();
///
/// The first request loads the view's template; requests that come meanwhile wait for
/// the same load. A view whose template is missing or broken costs an error line, and
/// whoever asked goes on: see `ShowView`.
///
/// The back key goes to the view that was shown last. Views closed underneath it
/// stay on the stack until they surface.
class ViewMgr : public ComponentSingleton<ViewMgr> {
public:
    static void Describe(engine::Type<ViewMgr>& type);

    using View = engine::Ref<ViewBase>;
    using ViewCallback = engine::Callback<void(const View&)>;
    template <class T> using CallbackFor = engine::Callback<void(const engine::Ref<T>&)>;

    /// Fills the tables and, unless the device is a weak one, begins to pre-load.
    void InitViewMgr();
    bool IsCacheFinish() const { return isCacheFinish; }

    // Showing. `open` gets the view after it was shown; `close` runs when it has closed.
    // When the view cannot be loaded `failed` runs instead of both; without it `close`
    // does, so that whoever waits for the end of the view goes on.

    template <class T> void ShowView(ViewDatas datas = {}) { Show(engine::TypeOf<T>(), { std::move(datas) }); }
    template <class T> void ShowView(CallbackFor<T> open, ViewDatas datas = {})
    {
        Show(engine::TypeOf<T>(), { std::move(datas), As<T>(std::move(open)) });
    }
    template <class T> void ShowView(engine::Action close, ViewDatas datas = {})
    {
        Show(engine::TypeOf<T>(), { std::move(datas), {}, std::move(close), {}, true });
    }
    template <class T>
    void ShowView(CallbackFor<T> open, engine::Action close, ViewDatas datas = {}, engine::Action failed = {})
    {
        Show(engine::TypeOf<T>(),
            { std::move(datas), As<T>(std::move(open)), std::move(close), std::move(failed), true });
    }
    /// `isSync`: the template is loaded before the call returns.
    template <class T> void ShowViewSync(bool isSync, ViewDatas datas = {})
    {
        ShowRequest request { std::move(datas) };
        request.isSync = isSync;
        Show(engine::TypeOf<T>(), std::move(request));
    }
    /// `before` gets the view before it is initialised, or shown when it is loaded already.
    template <class T> void ShowViewShowBefore(CallbackFor<T> before, CallbackFor<T> open = {}, bool isSync = false)
    {
        ShowRequest request { {}, As<T>(std::move(open)) };
        request.before = As<T>(std::move(before));
        request.isSync = isSync;
        Show(engine::TypeOf<T>(), std::move(request));
    }
    void ShowView(const engine::TypeInfo& viewType, ViewCallback open, engine::Action close, ViewDatas datas = {},
        engine::Action failed = {});
    /// Forgets the close action that an earlier show may have left.
    void ShowView(const engine::TypeInfo& viewType, ViewDatas datas = {});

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

    /// Loads and initialises a view without showing it.
    template <class T> void LoadView(CallbackFor<T> loaded, bool isSync = false)
    {
        LoadView(engine::TypeOf<T>(), As<T>(std::move(loaded)), isSync);
    }
    template <class T> void LoadViewInitBefore(CallbackFor<T> loaded, CallbackFor<T> before, bool isSync = false)
    {
        Load(engine::TypeOf<T>(), { As<T>(std::move(before)), As<T>(std::move(loaded)), {} }, isSync);
    }
    void LoadView(const engine::TypeInfo& viewType, ViewCallback loaded, bool isSync = false);
    /// The template of a view; none when it cannot be loaded.
    static void LoadKeyedView(const ViewAttribute& attribute,
        engine::Callback<void(const engine::Ref<engine::Template>&)> loaded, bool isSync = false);

    /// A view says that it has closed.
    void RemoveView(const View& view, bool isKept);
    void ClearStackTopCloseView();

    void SetLoading(const engine::TypeInfo& viewType);
    void RemoveLoading(const engine::TypeInfo& viewType);
    bool ViewIsLoading(const engine::TypeInfo& viewType) const;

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
    struct LoadRequest {
        ViewCallback before = {}, loaded = {};
        engine::Action failed = {};
    };
    struct ShowRequest {
        ViewDatas datas = {};
        ViewCallback open = {};
        engine::Action close = {}, failed = {};
        bool setsCloseAction = false;
        ViewCallback before = {};
        bool isSync = false;
    };

    struct ShownView {
        const engine::TypeInfo* type; // outlives the view
        View view;
    };

    template <class T> static ViewCallback As(CallbackFor<T> callback)
    {
        if (!callback) {
            return {};
        }
        return [callback = std::move(callback)](const View& view) { callback(dynamic_cast<T*>(view.Get())); };
    }

    void Show(const engine::TypeInfo& viewType, ShowRequest request);
    void ShowLoaded(const View& view, const ShowRequest& request);
    void Load(const engine::TypeInfo& viewType, LoadRequest request, bool isSync);
    void ServeWaiting(const engine::TypeInfo& viewType, const engine::Ref<engine::Template>& source);
    View MakeView(const engine::TypeInfo& viewType, const engine::Ref<engine::Template>& source) const;
    /// Puts a new view in its place and in the table.
    void Adopt(const engine::TypeInfo& viewType, const View& view, const ViewCallback& before);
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
    std::map<const engine::TypeInfo*, std::vector<LoadRequest>> waitingRequests; // for a running load
    bool isCacheFinish = false;
    int cacheCount = 0; // pre-loads still to come
};

} // namespace vistoro
