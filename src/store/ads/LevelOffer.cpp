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
    offer.isDue = [isNew = std::move(offer.isDue)] { return isNew() && !StoreDoor::IsNoAdsSold(); };
    offer.openCallBack = [opened = std::move(offer.openCallBack)](const engine::Ref<ViewBase>& view) {
        if (view) {
            view->SwallowFirstTaps(ViewBase::WhileTapping);
        }
        opened(view);
    };
    LevelQueue::Add(sort, std::move(offer), QueueTaskScenesType::Normal);
}

bool HasSeenSubscription()
{
    return NativeDataManager::GetNativeData<PlayerSubscriptionData>()->hasSeeSubscriptionPopup;
}

bool TryQueueSubscription()
{
    if (HasSeenSubscription()) {
        return false;
    }
    const std::string product = GameConfig::GetConfig<SubscriptionConfig>()->default_select_sub_prod;
    const auto setSeen = [] { NativeDataManager::GetNativeData<PlayerSubscriptionData>()->ShowSubscriptionPopup(); };
    LevelPopupView offer(SubscriptionOffer::Layout(), ViewDatas::Of("popup", product));
    offer.ShowOnce(&HasSeenSubscription, setSeen);
    // The category for its reports. Not sooner: until its turn the player may open the store, which sets another.
    offer.before = [](const engine::Ref<ViewBase>&) { TalvoSDKService::SetIAPCategory(IAPCategory::popup_subscribe); };
    Queue(LevelPopSort::SubscriptionPopup, std::move(offer));
    return true;
}

bool TryQueueNoAds()
{
    if (NoADPopupConfig::HasSeePopup()) {
        return false;
    }
    LevelPopupView offer(engine::TypeOf<NoadsPopupView>());
    offer.isDue = [] { return !NoADPopupConfig::HasSeePopup(); };
    Queue(LevelPopSort::NoADPopup, std::move(offer));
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
