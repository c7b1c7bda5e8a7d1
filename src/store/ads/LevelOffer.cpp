#include "store/ads/LevelOffer.h"

#include "core/ScreenNamed.h"
#include "data/GameConfig.h"
#include "data/NoADPopupConfig.h"
#include "engine/types/TypeInfo.h"
#include "level/LevelQueue.h"
#include "store/SubscriptionConfig.h"

namespace vistoro {

bool LevelOffer::TryQueue()
{
    constexpr const char* Popup = "NoadsPopupView";
    const bool isSubscription = GameConfig::GetConfig<SubscriptionConfig>()->is_show_sub_pop_window;
    if (!NoADPopupConfig::CheckCanShowPopup() || isSubscription || NoADPopupConfig::HasSeePopup()
        || engine::TypeRegistry::Find(Popup) == nullptr) {
        return false;
    }
    LevelQueue::Add(LevelPopSort::NoADPopup, LevelPopupView(ScreenNamed(Popup)), QueueTaskScenesType::Normal);
    return true;
}

} // namespace vistoro
