#include "store/ads/LevelOffer.h"

#include "core/ScreenNamed.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/NoADPopupConfig.h"
#include "data/SubscriptionShowStyleConfig.h"
#include "engine/types/TypeInfo.h"
#include "level/LevelQueue.h"
#include "services/TalvoSDKService.h"
#include "store/PlayerSubscriptionData.h"
#include "store/SubscriptionConfig.h"

namespace vistoro {

namespace {

bool Exists(std::string_view view)
{
    return engine::TypeRegistry::Find(view) != nullptr;
}

bool TryQueueSubscription()
{
    const auto player = NativeDataManager::GetNativeData<PlayerSubscriptionData>();
    const char* view =
        SubscriptionShowStyleConfig::IsShowSubscriptionPopView() ? "SubscriptionPopView" : "SubscriptionView";
    if (player->hasSeeSubscriptionPopup || !Exists(view)) {
        return false;
    }
    player->ShowSubscriptionPopup();
    TalvoSDKService::SetIAPCategory(IAPCategory::popup_subscribe);
    const std::string product = GameConfig::GetConfig<SubscriptionConfig>()->default_select_sub_prod;
    LevelQueue::Add(LevelPopSort::SubscriptionPopup, LevelPopupView(ScreenNamed(view), ViewDatas::Of("popup", product)),
        QueueTaskScenesType::Normal);
    return true;
}

bool TryQueueNoAds()
{
    constexpr const char* View = "NoadsPopupView";
    if (NoADPopupConfig::HasSeePopup() || !Exists(View)) {
        return false;
    }
    LevelQueue::Add(LevelPopSort::NoADPopup, LevelPopupView(ScreenNamed(View)), QueueTaskScenesType::Normal);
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
