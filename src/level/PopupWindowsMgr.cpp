#include "level/PopupWindowsMgr.h"

#include "core/CrashReports.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "data/NativeDataManager.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "level/PopupWindowData.h"

#include <algorithm>

namespace vistoro {

using engine::TypeInfo;

namespace {

bool Contains(const std::vector<std::string>& names, const std::string& name)
{
    return std::find(names.begin(), names.end(), name) != names.end();
}

void Report(const std::exception_ptr& failure, const std::string& about)
{
    const std::string text = engine::DescribeFailure(failure) + ":" + about;
    CrashReports::Report(std::make_exception_ptr(engine::Failure(text)));
}

} // namespace

void PopupWindowsBaseView::Describe(engine::Type<PopupWindowsBaseView>& type)
{
    type.Base<ViewBase>();
}

void PopupWindowsMgr::Describe(engine::Type<PopupWindowsMgr>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
}

void PopupWindowsMgr::OnStart()
{
    popupWindowData = NativeDataManager::GetNativeData<PopupWindowData>("PopupWindowData");
    Register();
}

void PopupWindowsMgr::Register()
{
    allType = engine::TypeRegistry::SubclassesOf(engine::TypeOf<PopupWindowsBaseView>());
    for (const TypeInfo* type : allType) {
        const auto* attribute = type->FindAttribute<PopupWindowsAttribute>();
        if (attribute == nullptr) {
            throw engine::InvalidOperation(type->Name() + "没有PopupWindowsAttribute特性");
        }
        allOrders[type] = attribute->ShowOrder;
        allPopups[type] = attribute->TypePopup;
    }
    std::stable_sort(allType.begin(), allType.end(),
        [this](const TypeInfo* one, const TypeInfo* other) { return allOrders[one] < allOrders[other]; });
    for (const TypeInfo* type : allType) {
        const auto isReady = type->FindAttribute<PopupWindowsAttribute>()->IsReady;
        if (isReady == nullptr) {
            throw engine::InvalidOperation(type->Name() + "：没有 IsReady 的静态方法");
        }
        refAction[type] = isReady;
    }
}

bool PopupWindowsMgr::IsReady(const TypeInfo& popup) const
{
    const auto test = refAction.find(&popup);
    if (test == refAction.end()) {
        return false;
    }
    try {
        return test->second();
    } catch (...) {
        Report(std::current_exception(), popup.Name() + ".IsReady");
        return false;
    }
}

bool PopupWindowsMgr::MayShow(const TypeInfo& popup) const
{
    const auto limit = allPopups.find(&popup);
    if (limit == allPopups.end()) {
        return false;
    }
    const bool wasShown =
        Contains(showTypeName, popup.Name()) || Contains(popupWindowData->TheDataShowViewName, popup.Name());
    return (limit->second == ShowTypePopup::None || !wasShown) && IsReady(popup);
}

/// Then no invitation comes before it.
bool PopupWindowsMgr::HasSomethingOfThePlayer() const
{
    return std::ranges::any_of(allOrders,
        [this](const auto& popup) { return popup.second == EViewShowOrder::First && IsReady(*popup.first); });
}

void PopupWindowsMgr::Offer(const TypeInfo& popup)
{
    if (std::find(showTypes.begin(), showTypes.end(), &popup) == showTypes.end()) {
        showTypes.push_back(&popup);
    }
}

void PopupWindowsMgr::TryShowViews(const PopupTypes& popups)
{
    if (popupWindowData == nullptr) {
        return; // before the first frame nobody is registered
    }
    popupWindowData->Refresh();
    const auto first =
        std::find_if(popups.begin(), popups.end(), [this](const TypeInfo* popup) { return MayShow(*popup); });
    if (first != popups.end()) {
        Offer(**first);
    }
    ShowNextView();
}

bool PopupWindowsMgr::TryShowView(const TypeInfo& popup)
{
    const bool mayShow = IsShowView(popup);
    if (mayShow) {
        Offer(popup);
    }
    ShowNextView();
    return mayShow;
}

bool PopupWindowsMgr::IsShowView(const TypeInfo& popup)
{
    if (popupWindowData == nullptr) {
        return false;
    }
    popupWindowData->Refresh();
    return MayShow(popup);
}

void PopupWindowsMgr::ShowNextView()
{
    if (showTypes.empty()) {
        return;
    }
    const TypeInfo& popup = *showTypes.front();
    showTypes.erase(showTypes.begin());
    if (!IsReady(popup)) {
        return;
    }
    try {
        const LevelPopupView::OpenCallBack seen(this, [this, &popup](const engine::Ref<ViewBase>& view) {
            dynamic_cast<PopupWindowsBaseView&>(*view).OnPopupShow();
            RecordShow(popup); // only now: who leaves before its turn gets it another time
        });
        LevelPopupView turn(popup, seen);
        turn.isUnasked = allOrders.at(&popup) != EViewShowOrder::First; // the first ones bring the player's own
        turn.isDue = [self = engine::Ref<PopupWindowsMgr>(this), &popup, isInvitation = turn.isUnasked] {
            return ViewMgr::Instance()->IsInFront(ScreenNamed("BackgroundView")) && self->MayShow(popup)
                && !(isInvitation && self->HasSomethingOfThePlayer());
        };
        LevelManager::Instance()->AddPopupViewInQueueTask(
            LevelPopSort::PopupWindowsView, std::move(turn), QueueTaskScenesType::MainEffect);
    } catch (...) {
        Report(std::current_exception(), popup.Name());
    }
}

void PopupWindowsMgr::RecordShow(const TypeInfo& popup)
{
    switch (allPopups.at(&popup)) {
    case ShowTypePopup::None:
        break;
    case ShowTypePopup::EveryTime:
        showTypeName.push_back(popup.Name());
        break;
    case ShowTypePopup::EveryDay:
        popupWindowData->TheDataShowViewName.push_back(popup.Name());
        popupWindowData->Save(true);
        break;
    }
}

} // namespace vistoro
