#include "store/RewardFilm.h"

#include "level/LevelManager.h"
#include "store/ADExtension.h"

namespace vistoro {

void RewardFilm::Show(const std::string& category, engine::Action reward, const engine::Action& closed)
{
    const auto seen = [reward = std::move(reward)] {
        LevelManager::Instance()->ResetADTime();
        LevelManager::Instance()->ResetVitality();
        reward();
    };
    ADExtension::ShowADLoadingView(category, seen, closed);
}

} // namespace vistoro
