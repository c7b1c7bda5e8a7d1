#include "store/ads/LevelOffer.h"

#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/NoADPopupConfig.h"
#include "engine/types/Type.h"
#include "level/LevelQueue.h"
#include "services/TalvoSDKService.h"
#include "store/NoadsPopupView.h"
#include "store/PlayerSubscriptionData.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionView.h"

namespace vistoro {

namespace {

bool TryQueueSubscription()
{
    const auto player = NativeDataManager::GetNativeData<PlayerSubscriptionData>();
    if (player->hasSeeSubscriptionPopup) {
        return false;
    }
    player->ShowSubscriptionPopup();
    TalvoSDKService::SetIAPCategory(IAPCategory::popup_subscribe);
    const std::string product = GameConfig::GetConfig<SubscriptionConfig>()->default_select_sub_prod;
    LevelQueue::Add(LevelPopSort::SubscriptionPopup,
        LevelPopupView(SubscriptionOffer::Layout(), ViewDatas::Of("popup", product)), QueueTaskScenesType::Normal);
    return true;
}

bool TryQueueNoAds()
{
    if (NoADPopupConfig::HasSeePopup()) {
        return false;
    }
    LevelQueue::Add(
        LevelPopSort::NoADPopup, LevelPopupView(engine::TypeOf<NoadsPopupView>()), QueueTaskScenesType::Normal);
    return true;
}

} // namespace

bool LevelOffer::TryQueue()
{
    if (!NoADPopupConfig::CheckCanShowPopup()) {
        return false;
    }
    return GameConfig::GetConfig<SubscriptionConfig>()->is_show_sub_pop_window ? TryQueueSubscription()
                                                                               : TryQueueNoAds();
}

} // namespace vistoro
