#include "progression/LevelQuestConfig.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr int MostCoins = 10000; // for one target

const std::vector<LevelQuestConfig::QuestLevelData>& BuiltInLevels()
{
    static const std::vector<LevelQuestConfig::QuestLevelData> levels { { 60, 1 }, { 60, 2 }, { 60, 4 }, { 60, 6 },
        { 60, 8 }, { 60, 10 } };
    return levels;
}

} // namespace

void LevelQuestConfig::QuestLevelData::Describe(engine::Type<QuestLevelData>& type)
{
    type.Field("quest_time", &QuestLevelData::quest_time);
    type.Field("quest_award_coin", &QuestLevelData::quest_award_coin);
}

void LevelQuestConfig::Describe(engine::Type<LevelQuestConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &LevelQuestConfig::function_open);
    type.Field("function_open_level_num_start", &LevelQuestConfig::function_open_level_num_start);
    type.Field("is_repetition", &LevelQuestConfig::is_repetition);
    type.Field("quest_level_datas", &LevelQuestConfig::quest_level_datas);
    type.Field("find_count", &LevelQuestConfig::find_count);
    type.Field("text_delay_time", &LevelQuestConfig::text_delay_time).Range(0, 10);
}

void LevelQuestConfig::OnInitDefaultValue()
{
    quest_level_datas = BuiltInLevels();
}

const std::vector<LevelQuestConfig::QuestLevelData>& LevelQuestConfig::QuestLevelDatas() const
{
    return quest_level_datas.empty() ? BuiltInLevels() : quest_level_datas;
}

LevelQuestConfig::QuestLevelData LevelQuestConfig::GetQuestLevelData(int questLevel) const
{
    QuestLevelData data = QuestLevelDatas()[static_cast<std::size_t>(std::clamp(questLevel, 0, GetMaxQuestLevel()))];
    data.quest_time = std::max(data.quest_time, 1);
    data.quest_award_coin = std::clamp(data.quest_award_coin, 0, MostCoins);
    return data;
}

} // namespace vistoro
