#include "core/ViewMgr.h"

#include "core/CoreEvents.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/TipView.h"
#include "core/ViewAttribute.h"
#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/input/Keys.h"
#include "engine/render/Camera.h"
#include "engine/scene/Template.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Template;
using engine::TypeInfo;

namespace {

constexpr const char* Tag = "ViewMgr";

struct BackKey {
    bool isDisabled = false;
};

void ReportScreen(const ViewBase& view)
{
    EventMgr::Instance().Raise(ScreenChange(view.ViewName(), view.ClassName()));
}

} // namespace

void ViewMgr::Describe(engine::Type<ViewMgr>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("ViewLayer_BackgroundRoot", &ViewMgr::ViewLayer_BackgroundRoot);
    type.Field("ViewLayer_FixedRoot", &ViewMgr::ViewLayer_FixedRoot);
    type.Field("ViewLayer_LevelRoot", &ViewMgr::ViewLayer_LevelRoot);
    type.Field("ViewLayer_PopRoot", &ViewMgr::ViewLayer_PopRoot);
    type.Field("ViewLayer_TutorialRoot", &ViewMgr::ViewLayer_TutorialRoot);
    type.Field("ViewLayer_TipRoot", &ViewMgr::ViewLayer_TipRoot);
    type.Field("ViewLayer_TransitionRoot", &ViewMgr::ViewLayer_TransitionRoot);
    type.Field("ViewLayer_CacheRoot", &ViewMgr::ViewLayer_CacheRoot);
    type.Field("TransViewPool", &ViewMgr::TransViewPool);
}

void ViewMgr::InitViewMgr(bool preLoads)
{
    viewLayerDict = {
        { EViewLayer::BackgroundLayer, ViewLayer_BackgroundRoot },
        { EViewLayer::FixedLayer, ViewLayer_FixedRoot },
        { EViewLayer::LevelLayer, ViewLayer_LevelRoot },
        { EViewLayer::PopLayer, ViewLayer_PopRoot },
        { EViewLayer::TutorialLayer, ViewLayer_TutorialRoot },
        { EViewLayer::TipLayer, ViewLayer_TipRoot },
        { EViewLayer::TransitionLayer, ViewLayer_TransitionRoot },
        { EViewLayer::CacheLayer, ViewLayer_CacheRoot },
    };
    viewAttributeDict.clear();
    for (const TypeInfo* type : engine::TypeRegistry::WithAttribute<ViewAttribute>()) {
        viewAttributeDict.emplace_back(type, type->FindAttribute<ViewAttribute>());
    }
    isCacheFinish = !preLoads;
    if (preLoads) {
        StartRoutine(PreCacheViews());
    }
}

// Pre-loading.

engine::Task<> ViewMgr::PreCacheViews()
{
    std::vector<std::pair<const TypeInfo*, const ViewAttribute*>> wanted = viewAttributeDict;
    std::erase_if(wanted, [](const auto& entry) { return !entry.second->IsPreCache || entry.first->IsAbstract(); });
    isCacheFinish = false;
    cacheViewDict.clear();
    cacheCount = static_cast<int>(wanted.size());
    GameLog::Log(Tag, engine::Format("view cacheCount:{}", cacheCount));

    std::vector<engine::AssetLoad> loads; // side by side, since the player waits for them
    for (const auto& [type, attribute] : wanted) {
        loads.push_back(engine::Assets::Load<Template>(attribute->ViewAssetKey));
    }
    for (std::size_t i = 0; i < wanted.size(); ++i) {
        const TypeInfo* type = wanted[i].first;
        const engine::AssetLoad load = loads[i];
        co_await load;
        // A view that cannot be loaded now gets its next chance when it is shown.
        engine::App::Guard([&] {
            if (!GetView(*type)) {
                cacheViewDict[type] = MakeView(*type, load.Get<Template>());
            }
        });
        --cacheCount;
    }
    GameLog::LogWarning(Tag, "view cache finish!!!");
    isCacheFinish = true;
}

// Loading.

ViewMgr::View ViewMgr::MakeView(const TypeInfo& viewType, const Ref<Template>& source) const
{
    if (!source) {
        throw engine::NullReference(viewType.Name() + "界面资源加载异常");
    }
    const Ref<Object> copy = engine::Instantiate(source, &ViewLayer_CacheRoot->GetObject());
    const View view = copy->GetComponent<ViewBase>();
    if (!view) {
        engine::Destroy(copy);
        throw engine::NullReference(viewType.Name() + "实例化的物体上没有界面组件");
    }
    return view;
}

void ViewMgr::Adopt(const TypeInfo& viewType, const View& view, const ViewRequest<>& request)
{
    const Ref<Object> object = &view->GetObject();
    object->SetName(viewType.Name());
    object->SetParent(&LayerRoot(view->ViewLayer())->GetObject(), false);
    try {
        request.before(view);
        view->InitView();
        EngineExtensions::Disable(view->ViewCanvasGroup()); // until it is shown, which may be never
    } catch (...) {
        engine::Destroy(object);
        throw;
    }
    loadedViewDict[&viewType] = view;
}

void ViewMgr::LoadView(const TypeInfo& viewType, ViewRequest<> request)
{
    const bool isSync = request.isSync;
    waitingRequests[&viewType].push_back(std::move(request));
    if (GetView(viewType) || cacheViewDict.contains(&viewType)) {
        ServeWaiting(viewType, {});
        return;
    }
    const ViewAttribute* attribute = viewType.FindAttribute<ViewAttribute>();
    if (attribute == nullptr) {
        ServeWaiting(viewType, {});
    } else if (isSync || !ViewIsLoading(viewType)) {
        SetLoading(viewType);
        LoadKeyedView(*attribute,
            { this, [this, &viewType](const Ref<Template>& source) { ServeWaiting(viewType, source); } }, isSync);
    }
}

void ViewMgr::ServeWaiting(const TypeInfo& viewType, const Ref<Template>& source)
{
    RemoveLoading(viewType);
    for (const ViewRequest<>& request : std::exchange(waitingRequests[&viewType], {})) {
        bool isLoaded = false;
        engine::App::Guard([&] {
            if (request.isDue && !request.isDue()) {
                return;
            }
            if (const View loaded = GetView(viewType)) {
                request.before(loaded);
            } else if (const auto cached = cacheViewDict.extract(&viewType); cached && cached.mapped()) {
                Adopt(viewType, cached.mapped(), request);
            } else {
                Adopt(viewType, MakeView(viewType, source), request);
            }
            isLoaded = true;
        });
        engine::App::Guard([&] { isLoaded ? request.opened(GetView(viewType)) : request.failed(); });
    }
}

void ViewMgr::LoadKeyedView(
    const ViewAttribute& attribute, engine::Callback<void(const Ref<Template>&)> loaded, bool isSync)
{
    if (isSync) {
        loaded(engine::Assets::LoadNow<Template>(attribute.ViewAssetKey));
    } else {
        engine::Assets::Load<Template>(attribute.ViewAssetKey)
            .OnEnd([loaded = std::move(loaded)](const engine::AssetLoad& load) { loaded(load.Get<Template>()); });
    }
}

void ViewMgr::SetLoading(const TypeInfo& viewType)
{
    if (!ViewIsLoading(viewType)) {
        loadingView.push_back(&viewType);
    }
}

void ViewMgr::RemoveLoading(const TypeInfo& viewType)
{
    std::erase(loadingView, &viewType);
}

bool ViewMgr::ViewIsLoading(const TypeInfo& viewType) const
{
    return std::find(loadingView.begin(), loadingView.end(), &viewType) != loadingView.end();
}

// Showing and closing.

void ViewMgr::ShowView(const TypeInfo& viewType, ViewRequest<> request)
{
    ViewRequest<> load {
        .before = request.before, .failed = request.failed ? request.failed : request.closed, .isSync = request.isSync
    };
    load.isDue = [this, asked = place, isDue = request.isDue] { return asked == place && (!isDue || isDue()); };
    load.opened = { this, [this, request = std::move(request)](const View& view) { ShowLoaded(view, request); } };
    LoadView(viewType, std::move(load));
}

void ViewMgr::ShowLoaded(const View& view, const ViewRequest<>& request)
{
    view->AddCloseAction(request.closed);
    if (dynamic_cast<const TipView*>(view.Get()) == nullptr) {
        ReportScreen(*view);
        showViewStack.push_back({ &view->GetType(), view });
    }
    view->Show(request.data);
    request.opened(view);
}

void ViewMgr::CloseView(const TypeInfo& viewType)
{
    if (const View view = GetView(viewType)) {
        view->Close();
    }
}

void ViewMgr::TryCloseView(const TypeInfo& viewType)
{
    if (IsViewShow(viewType)) {
        CloseView(viewType);
    }
}

void ViewMgr::RemoveView(const View& view, bool isKept)
{
    if (view->IsActived()) {
        return; // its own close action has shown it again
    }
    const TypeInfo* type = &view->GetType();
    if (!isKept) {
        loadedViewDict.erase(type);
        cacheViewDict.erase(type);
        view->Destroy();
    }
    if (!showViewStack.empty() && showViewStack.back().type == type) {
        showViewStack.pop_back();
        ClearStackTopCloseView();
        if (const View top = GetTopView()) {
            ReportScreen(*top);
        }
    }
}

void ViewMgr::ClearStackTopCloseView()
{
    while (!showViewStack.empty() && !(showViewStack.back().view && showViewStack.back().view->IsActived())) {
        showViewStack.pop_back();
    }
}

void ViewMgr::OnUpdate()
{
    if (DisableBack() || !engine::Keys::WentDown(engine::Key::Back)) {
        return;
    }
    const View front = FrontView();
    if (front && !front->PlayAniamtion() && front->ViewCanvasGroup()->IsInteractable()) {
        front->Back();
    }
}

// Asking.

ViewMgr::View ViewMgr::GetView(const TypeInfo& viewType) const
{
    const auto found = loadedViewDict.find(&viewType);
    return found != loadedViewDict.end() && found->second ? found->second : nullptr;
}

bool ViewMgr::IsViewShow(const TypeInfo& viewType) const
{
    const View view = GetView(viewType);
    return view && view->IsActived();
}

ViewMgr::View ViewMgr::GetTopView()
{
    const Ref<ViewMgr> manager = Instance();
    return manager->showViewStack.empty() ? nullptr : manager->showViewStack.back().view;
}

/// The one that the player sees in front: a question, or the curtain, may lie above what was shown after it.
ViewMgr::View ViewMgr::FrontView() const
{
    const auto height = [](const View& view) { return std::pair(view->ViewLayer(), view->GetObject().SiblingIndex()); };
    View front;
    for (const ShownView& each : showViewStack) {
        if (each.view && each.view->IsActived() && (!front || height(each.view) > height(front))) {
            front = each.view;
        }
    }
    return front;
}

ViewMgr::View ViewMgr::TopShownView() const
{
    const auto top = std::find_if(showViewStack.rbegin(), showViewStack.rend(),
        [](const ShownView& each) { return each.view && each.view->IsActived(); });
    return top != showViewStack.rend() ? top->view : nullptr;
}

bool ViewMgr::IsInFront(const TypeInfo& viewType) const
{
    const View top = TopShownView();
    return top && &top->GetType() == &viewType && !IsAnyLoading();
}

Ref<engine::RectTransform> ViewMgr::LayerRoot(EViewLayer layer) const
{
    const auto found = viewLayerDict.find(layer);
    return found == viewLayerDict.end() ? nullptr : found->second;
}

Ref<engine::Camera> ViewMgr::ViewCamera()
{
    return engine::Camera::Interface();
}

Ref<engine::RectTransform> ViewMgr::ViewPool()
{
    return Instance()->TransViewPool;
}

bool ViewMgr::DisableBack()
{
    return engine::PerRun<BackKey>().isDisabled;
}

void ViewMgr::SetDisableBack(bool isDisabled)
{
    engine::PerRun<BackKey>().isDisabled = isDisabled;
}

} // namespace vistoro
