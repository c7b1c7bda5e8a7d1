#include "home/popups/ChallengePopup.h"

#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/ChallengeGameProgress.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "engine/app/Clock.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "home/popups/ChallengePopupConfig.h"
#include "modes/OpenLevel.h"
#include "modes/challenge/ChallengeRoad.h"
#include "modes/challenge/ChallengeTypeItemData.h"
#include "progression/EnergySystem.h"
#include "services/Analytics.h"
#include "services/analytics/EventForms.h"

#include <algorithm>
#include <array>

namespace vistoro {

namespace {

constexpr std::array Kinds { ChallengeType::Balloon, ChallengeType::Diamond, ChallengeType::Puppies,
    ChallengeType::Thief };

ChallengeRoad::Level NextOf(ChallengeType type)
{
    return ChallengeLevelResourceData::GetChallengeLevelResourceData(type, ChallengeRoad::NextLevel(type));
}

} // namespace

void ChallengePopup::ChallengePopupData::Describe(engine::Type<ChallengePopupData>& type)
{
    type.Field("showCount", &ChallengePopupData::showCount);
    type.Field("showTime", &ChallengePopupData::showTime);
    type.Field("isInit", &ChallengePopupData::isInit);
}

void ChallengePopup::Describe(engine::Type<ChallengePopup>& type)
{
    type.Base<PopupWindowsBaseView>();
    type.Attribute(ViewAttribute("Views/PopupView/ChallengePopup"));
    type.Attribute(PopupWindowsAttribute(EViewShowOrder::Third, ShowTypePopup::EveryTime, &ChallengePopup::IsReady));
    type.Operation("OnCloseButton", &ChallengePopup::OnCloseButton);
}

bool ChallengePopup::IsReady()
{
    const auto config = GameConfig::GetConfig<ChallengePopupConfig>();
    if (config->is_open == 0 || !ChallengeRoad::HasEnergy()
        || NativeDataManager::GetNativeData<ChallengeGameProgress>("ChallengeGameProgress")
               ->IsOpenChallengeLevelDay()) {
        return false;
    }
    const auto record = NativeDataManager::GetNativeData<ChallengePopupData>();
    if (record->showTime.Date() != engine::Calendar::Now().Date()) {
        record->showTime = engine::Calendar::Now();
        record->showCount = 0;
        record->Save(true);
    }
    return record->showCount < config->show_count && std::ranges::all_of(Kinds, [](ChallengeType type) {
        const ChallengeRoad::Level next = NextOf(type);
        return next && next->IsAvailable();
    });
}

void ChallengePopup::OnPopupShow()
{
    PopupWindowsBaseView::OnPopupShow();
    const auto record = NativeDataManager::GetNativeData<ChallengePopupData>();
    ++record->showCount;
    record->Save(true);
}

void ChallengePopup::OnCloseButton()
{
    Analytics::ChallengePopClk("close");
    CloseSelf();
}

// An entry.

void ChallengeTypePopItem::Describe(engine::Type<ChallengeTypePopItem>& type)
{
    type.Base<engine::Component>();
    type.Field("challengeType", &ChallengeTypePopItem::challengeType);
    type.Field("image", &ChallengeTypePopItem::image);
    type.Field("button", &ChallengeTypePopItem::button);
    type.Field("useEnergyText", &ChallengeTypePopItem::useEnergyText);
    type.Field("mainText", &ChallengeTypePopItem::mainText);
}

void ChallengeTypePopItem::OnCreate()
{
    button->onClick.Add({ this, &ChallengeTypePopItem::OnButtonClick });
    const ChallengeTypeItemData& kind = ChallengeTypeItemData::Of(challengeType);
    image->SetSprite(kind.mainSprite);
    kind.SetOutline(*mainText);
    useEnergyText->SetText(engine::Format("X {0}", EnergySystem::openLevelUseEnergyCount));
    engine::LocalizedLabel::Write(
        mainText, [type = challengeType] { return ChallengeTypeItemData::GetChallengeTypeTitle(type); });
}

void ChallengeTypePopItem::OnButtonClick()
{
    Analytics::ChallengePopClk(event_forms::NameOf(challengeType));
    if (OpenLevelNow(ChallengeRoad::Entrance(NextOf(challengeType), true))) {
        ViewMgr::Instance()->TryCloseView<ChallengePopup>();
    }
}

} // namespace vistoro
