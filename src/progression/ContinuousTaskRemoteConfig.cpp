#include "progression/ContinuousTaskRemoteConfig.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

int At(const std::vector<int>& list, int index, int otherwise)
{
    const int last = static_cast<int>(list.size()) - 1;
    return last < 0 ? otherwise : list[static_cast<std::size_t>(std::clamp(index, 0, last))];
}

} // namespace

void ContinuousTaskRemoteConfig::Describe(engine::Type<ContinuousTaskRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &ContinuousTaskRemoteConfig::function_open);
    type.Field("function_open_find_count", &ContinuousTaskRemoteConfig::function_open_find_count);
    type.Field("tasks_count", &ContinuousTaskRemoteConfig::tasks_count).Range(1, 100);
    type.Field("complete_tasks_coin", &ContinuousTaskRemoteConfig::complete_tasks_coin).Range(0, 10000);
    type.Field("special_task_add_coin", &ContinuousTaskRemoteConfig::special_task_add_coin).Range(0, 1000);
    type.Field("time_count_down", &ContinuousTaskRemoteConfig::time_count_down);
    type.Field("time_count", &ContinuousTaskRemoteConfig::time_count).Range(1, 86400);
    type.Field("click_error", &ContinuousTaskRemoteConfig::click_error);
    type.Field("is_show_emoji_count", &ContinuousTaskRemoteConfig::is_show_emoji_count);
}

int ContinuousTaskRemoteConfig::TaskCount(int task) const
{
    return std::max(At(tasks_count, task, 10), 1);
}

int ContinuousTaskRemoteConfig::TaskCoin(int task) const
{
    return At(complete_tasks_coin, task, 5);
}

int ContinuousTaskRemoteConfig::LastTask() const
{
    return std::max(static_cast<int>(tasks_count.size()) - 1, 0);
}

bool ContinuousTaskRemoteConfig::Pays() const
{
    return special_task_add_coin > 0 || std::ranges::any_of(complete_tasks_coin, [](int coins) { return coins > 0; });
}

} // namespace vistoro
