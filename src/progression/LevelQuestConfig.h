#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The quest to find one item in time.
class LevelQuestConfig : public RemoteConfig<LevelQuestConfig> {
public:
    static void Describe(engine::Type<LevelQuestConfig>& type);

    struct QuestLevelData {
        static void Describe(engine::Type<QuestLevelData>& type);
        int quest_time = 0; ///< seconds for one target
        int quest_award_coin = 0;
    };

    bool function_open = true;
    int function_open_level_num_start = 2; ///< place in the free list, from 1
    bool is_repetition = false; ///< also in maps that were passed
    std::vector<QuestLevelData> quest_level_datas;
    int find_count = 22; ///< finds that open it
    float text_delay_time = 2; ///< seconds before the first tip may be closed

    /// The levels, or the built-in ones when the section has none.
    const std::vector<QuestLevelData>& QuestLevelDatas() const;
    int GetMaxQuestLevel() const { return static_cast<int>(QuestLevelDatas().size()) - 1; }
    /// From 0; past the end it is the last one. Its time is a second at least, and its coins make sense.
    QuestLevelData GetQuestLevelData(int questLevel) const;

    std::string remoteKey() const override { return "level_quest_config"; }
    void OnInitDefaultValue() override;
};

} // namespace vistoro
