#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The quest to find items without a miss.
class ContinuousTaskRemoteConfig : public RemoteConfig<ContinuousTaskRemoteConfig> {
public:
    static void Describe(engine::Type<ContinuousTaskRemoteConfig>& type);

    bool function_open = true;
    int function_open_find_count = 30; ///< in the first map
    std::vector<int> tasks_count { 10 }; ///< finds for each quest
    std::vector<int> complete_tasks_coin { 5 }; ///< coins for each
    int special_task_add_coin = 1;
    bool time_count_down = false; ///< there is a time limit
    int time_count = 120; ///< seconds
    bool click_error = true; ///< a miss begins the quest anew
    int is_show_emoji_count = 5; ///< a lost streak of so many finds is mourned

    // Of the quest with this number, from 0; past the end it is the last one.
    int TaskCount(int task) const; ///< finds, at least one
    int TaskCoin(int task) const;
    int LastTask() const;
    bool Pays() const; ///< there is something to win

    std::string remoteKey() const override { return "continuous_Task_remote_Config"; }
    void OnInitDefaultValue() override { }
};

} // namespace vistoro
