#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The quest to find items without a miss.
class ContinuousTaskRemoteConfig : public RemoteConfig<ContinuousTaskRemoteConfig> {
public:
    static void Describe(engine::Type<ContinuousTaskRemoteConfig>& type);

    int function_open = 1;
    int function_open_find_count = 30;
    std::vector<int> tasks_count { 10 }; ///< finds for each quest
    std::vector<int> complete_tasks_coin { 5 }; ///< coins for each
    int special_task_add_coin = 1;
    int time_count_down = 0; ///< 1: there is a time limit
    int time_count = 120; ///< seconds
    int click_error = 1; ///< 1: a miss begins the quest anew
    int is_show_emoji_count = 5;

    std::string remoteKey() const override { return "continuous_Task_remote_Config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
