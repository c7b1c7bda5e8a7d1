#include "progression/ContinuousTaskRemoteConfig.h"

#include "engine/types/Type.h"

namespace vistoro {

void ContinuousTaskRemoteConfig::Describe(engine::Type<ContinuousTaskRemoteConfig>& type)
{
    type.Attribute(RemoteConfigAttribute());
    type.Field("function_open", &ContinuousTaskRemoteConfig::function_open);
    type.Field("function_open_find_count", &ContinuousTaskRemoteConfig::function_open_find_count);
    type.Field("tasks_count", &ContinuousTaskRemoteConfig::tasks_count);
    type.Field("complete_tasks_coin", &ContinuousTaskRemoteConfig::complete_tasks_coin);
    type.Field("special_task_add_coin", &ContinuousTaskRemoteConfig::special_task_add_coin);
    type.Field("time_count_down", &ContinuousTaskRemoteConfig::time_count_down);
    type.Field("time_count", &ContinuousTaskRemoteConfig::time_count);
    type.Field("click_error", &ContinuousTaskRemoteConfig::click_error);
    type.Field("is_show_emoji_count", &ContinuousTaskRemoteConfig::is_show_emoji_count);
}

} // namespace vistoro
