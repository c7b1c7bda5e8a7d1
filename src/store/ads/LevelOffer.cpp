#include "store/ads/LevelOffer.h"

#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/NoADPopupConfig.h"
#include "engine/types/Type.h"
#include "level/LevelQueue.h"
#include "services/TalvoSDKService.h"
#include "store/NoadsPopupView.h"
#include "store/PlayerSubscriptionData.h"
#include "store/StoreDoor.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionView.h"

namespace vistoro {

namespace {

/// By its turn the player may have bought it elsewhere.
void Queue(LevelPopSort sort, LevelPopupView offer)
{
    offer.isDue = [] { return !StoreDoor::IsNoAdsSold(); };
    LevelQueue::Add(sort, std::move(offer), QueueTaskScenesType::Normal);
}

bool TryQueueSubscription()
{
    const auto player = NativeDataManager::GetNativeData<PlayerSubscriptionData>();
    if (player->hasSeeSubscriptionPopup) {
        return false;
    }
    player->ShowSubscriptionPopup();
    TalvoSDKService::SetIAPCategory(IAPCategory::popup_subscribe);
    const std::string product = GameConfig::GetConfig<SubscriptionConfig>()->default_select_sub_prod;
    Queue(
        LevelPopSort::SubscriptionPopup, LevelPopupView(SubscriptionOffer::Layout(), ViewDatas::Of("popup", product)));
    return true;
}

bool TryQueueNoAds()
{
    if (NoADPopupConfig::HasSeePopup()) {
        return false;
    }
    Queue(LevelPopSort::NoADPopup, LevelPopupView(engine::TypeOf<NoadsPopupView>()));
    return true;
}

} // namespace

bool LevelOffer::TryQueue()
{
    if (!NoADPopupConfig::CheckCanShowPopup() || StoreDoor::IsNoAdsPending()) {
        return false;
    }
    return GameConfig::GetConfig<SubscriptionConfig>()->is_show_sub_pop_window ? TryQueueSubscription()
                                                                               : TryQueueNoAds();
}

} // namespace vistoro
