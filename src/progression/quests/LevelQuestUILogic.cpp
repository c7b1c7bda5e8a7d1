#include "progression/quests/LevelQuestUILogic.h"

#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Random.h"
#include "engine/render/Texture.h"
#include "level/ResumableMapLevel.h"
#include "progression/LevelQuestConfig.h"
#include "services/Analytics.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

bool LevelQuestUILogic::RequestLevelQuest()
{
    questData.reset();
    time = 0;
    Analytics::TimeQuestImp(level->GameType(), questLevel + 1);

    const auto kinds = level->IsPassed() ? std::vector<std::string>() : level->KindsInReach();
    std::vector<std::string> fresh;
    std::ranges::copy_if(kinds, std::back_inserter(fresh),
        [this](const std::string& kind) { return std::ranges::find(showItemName, kind) == showItemName.end(); });
    const std::vector<std::string>& choice = fresh.empty() ? kinds : fresh;
    if (choice.empty()) {
        level->SetWantedKind({});
        return false;
    }
    const auto drawn = engine::Random::Whole(0, static_cast<int>(choice.size()));
    const std::string& name = choice[static_cast<std::size_t>(drawn)];
    if (!fresh.empty()) {
        showItemName.push_back(name);
    }
    const int coins = GameConfig::GetConfig<LevelQuestConfig>()->GetQuestLevelData(questLevel).quest_award_coin;
    questData = { name, level->GetThumbnailSprite(name), coins };
    level->SetWantedKind(name);
    return true;
}

bool LevelQuestUILogic::FindItem(const std::string& nameId, int findCount)
{
    if (!questData || questData->nameId != nameId) {
        return false;
    }
    Analytics::TimeQuestFinish(level->GameType(), questLevel + 1, findCount, static_cast<int>(time));
    questLevel = std::min(questLevel + 1, GameConfig::GetConfig<LevelQuestConfig>()->GetMaxQuestLevel());
    level->SetWantedKind({});
    PlayerDataMgr::Instance().AddCoin("timequest", questData->questAwardCoin);
    return true;
}

void LevelQuestUILogic::BeginAnew()
{
    questLevel = 0;
    questData.reset();
    level->SetWantedKind({});
}

float LevelQuestUILogic::QuestTime() const
{
    return static_cast<float>(GameConfig::GetConfig<LevelQuestConfig>()->GetQuestLevelData(questLevel).quest_time);
}

int LevelQuestUILogic::RemainTime() const
{
    return std::max(static_cast<int>(std::ceil(QuestTime() - time)), 0);
}

float LevelQuestUILogic::GetProgress() const
{
    return std::clamp(1 - time / QuestTime(), 0.0f, 1.0f);
}

} // namespace vistoro
