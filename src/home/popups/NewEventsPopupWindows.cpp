#include "home/popups/NewEventsPopupWindows.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/EventsDay.h"
#include "data/GameGlobalData.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "modes/OpenLevel.h"
#include "modes/events/EventsEntrance.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

void NewEventsPopupWindowsData::Describe(engine::Type<NewEventsPopupWindowsData>& type)
{
    type.Field("isOpenEvent", &NewEventsPopupWindowsData::isOpenEvent);
    type.Field("SaveData", &NewEventsPopupWindowsData::SaveData);
}

bool NewEventsPopupWindowsData::IsOpenedToday()
{
    const auto record = NativeDataManager::GetNativeData<NewEventsPopupWindowsData>();
    return record->isOpenEvent && EventsDay::Of(record->SaveData) == EventsDay::Today();
}

void NewEventsPopupWindowsData::SetOpened()
{
    const auto record = NativeDataManager::GetNativeData<NewEventsPopupWindowsData>();
    record->isOpenEvent = true;
    record->SaveData = engine::Calendar::Now();
    record->Save(true);
    GameGlobalData::Instance().SeeEvent(); // puts out the red dot, which invites to the same
}

void NewEventsPopupWindows::Describe(engine::Type<NewEventsPopupWindows>& type)
{
    type.Base<PopupWindowsBaseView>();
    type.Attribute(ViewAttribute("Views/PopupView/NewEventsPopupWindows"));
    type.Attribute(
        PopupWindowsAttribute(EViewShowOrder::Third, ShowTypePopup::EveryDay, &NewEventsPopupWindows::IsReady));
    type.Field("descriptionText", &NewEventsPopupWindows::descriptionText);
    type.Operation("OnPlay", &NewEventsPopupWindows::OnPlay);
    type.Operation("OnCloseButton", &NewEventsPopupWindows::OnCloseButton);
}

bool NewEventsPopupWindows::IsReady()
{
    if (!FirebaseUtil::IsFirebaseInitialized() || !FirebaseUtil::NewEventsPopupWindowsIsOpen()) {
        return false;
    }
    const auto home = ViewMgr::Instance()->GetView<BackgroundView>();
    const bool isAtHome =
        ViewMgr::Instance()->IsInFront(engine::TypeOf<BackgroundView>()) && !BackgroundView::ComesFromPass();
    return isAtHome && home->ThisPage() != EToggleViewType::Store
        && home->ThisPage() != EToggleViewType::Events // who is there needs no invitation
        && EventsLevelsDataMgr::Instance().Initialized() && GameGlobalData::LocalData().IsUnlockedEvents()
        && !NewEventsPopupWindowsData::IsOpenedToday() && ResourceSubstitutionManager::Instance().IsEventsAssetReady();
}

void NewEventsPopupWindows::OnShow(const ViewDatas& datas)
{
    PopupWindowsBaseView::OnShow(datas);
    engine::LocalizedLabel::Write(descriptionText, [] {
        return Replace(ILUtil::Translate("new_events_pop_description"), "{Daily Finds}",
            Coloured(ILUtil::Translate("events_title")));
    });
}

void NewEventsPopupWindows::OnPlay()
{
    const auto today = EventsEntrance();
    if (today && today->IsAvailable()) {
        Analytics::DailyEventsPopupClk(today->Place().mapID);
        OpenLevelNow(today, { .opening = &NewEventsPopupWindowsData::SetOpened });
    }
    CloseSelf();
}

void NewEventsPopupWindows::OnCloseButton()
{
    Analytics::DailyEventsPopupClose();
    CloseSelf();
}

} // namespace vistoro
