#include "store/SubscriptionRewards.h"

#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "level/PopupWindowsMgr.h"
#include "services/Analytics.h"
#include "services/IAPDefine.h"
#include "services/TalvoSDKService.h"
#include "store/ILConsts.h"
#include "store/PlayerSubscriptionData.h"
#include "store/SubscriptionConfig.h"

namespace vistoro {

namespace {

constexpr int MonthGift = 10; // of each prop

int DailyBonus()
{
    return GameConfig::GetConfig<SubscriptionConfig>()->daily_bonus;
}

} // namespace

// Every day.

void SubscriptionCoinPopupView::Describe(engine::Type<SubscriptionCoinPopupView>& type)
{
    type.Base<PopupWindowsBaseView>();
    type.Attribute(ViewAttribute("Views/PopupView/SubscriptionCoinPopupView", true));
    type.Attribute(
        PopupWindowsAttribute(EViewShowOrder::First, ShowTypePopup::None, &SubscriptionCoinPopupView::IsReady));
    type.Field("coinText", &SubscriptionCoinPopupView::coinText);
    type.Operation("OnClaimBtnClick", &SubscriptionCoinPopupView::OnClaimBtnClick);
}

bool SubscriptionCoinPopupView::IsReady()
{
    return TalvoSDKService::Instance().IsSubscribed() && DailyBonus() > 0
        && NativeDataManager::GetNativeData<PlayerSubscriptionData>()->IsBonusDue();
}

void SubscriptionCoinPopupView::OnShow(const ViewDatas&)
{
    coins = DailyBonus();
    coinText->SetText(engine::Format("x{}", coins));
}

void SubscriptionCoinPopupView::OnClaimBtnClick()
{
    if (!IsActived()) {
        return; // a second tap in the same frame
    }
    NativeDataManager::GetNativeData<PlayerSubscriptionData>()->ReceiveBonus(coins);
    CloseSelf();
    PopupWindowsMgr::Instance()->TryShowView(engine::TypeOf<SubscriptionMonthReward>()); // if that is due, too
}

// With the first month, once.

void SubscriptionMonthReward::Describe(engine::Type<SubscriptionMonthReward>& type)
{
    type.Base<PopupWindowsBaseView>();
    type.Attribute(ViewAttribute("Views/SubscriptionMonthReward"));
    type.Attribute(
        PopupWindowsAttribute(EViewShowOrder::First, ShowTypePopup::None, &SubscriptionMonthReward::IsReady));
    type.Field("hintCountText", &SubscriptionMonthReward::hintCountText);
    type.Field("hourglassCountText", &SubscriptionMonthReward::hourglassCountText);
    type.Field("descriptionText", &SubscriptionMonthReward::descriptionText);
    type.Operation("OnClaimBtnClick", &SubscriptionMonthReward::OnClaimBtnClick);
}

bool SubscriptionMonthReward::IsReady()
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    return player.IsMonthGiftOwed && !player.HasGetMonthSubReward; // also when the month is over by now
}

void SubscriptionMonthReward::OnShow(const ViewDatas&)
{
    hintCountText->SetText(engine::Format("x{}", MonthGift));
    hourglassCountText->SetText(engine::Format("x{}", MonthGift));
    descriptionText->SetText(ILConsts::GetMonthRewardDesc(2 * MonthGift, true));
}

void SubscriptionMonthReward::OnClaimBtnClick()
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    // The cloud may just have told that the player took it on another device.
    if (!player.playerData->HasGetMonthSubReward) {
        player.ChangeTogether([&](PlayerData& data) {
            data.GetMonthSubscriptionReward();
            for (const PropsType prop : { PropsType::Magnifier, PropsType::Hourglasses }) {
                player.GetBonus(BonusItem(prop, MonthGift), PlayerDataMgr::GetItemType::iap_buy, "subscribe_mon", true);
                Analytics::PropGet(
                    prop, Analytics::PropSource::subscribe_mon, MonthGift, {}, IAPDefine::GetMonthSubscriptionID());
            }
        });
    }
    CloseSelf();
}

} // namespace vistoro
