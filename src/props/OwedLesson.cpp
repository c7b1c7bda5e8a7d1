#include "props/OwedLesson.h"

#include "engine/storage/Preferences.h"
#include "level/LevelManager.h"

namespace vistoro {

using engine::Preferences;

void OwedLesson::Owe() const
{
    Preferences::SetBool(key, true);
}

void OwedLesson::QueueIfOwed() const
{
    if (!Preferences::GetBool(key)) {
        return;
    }
    LevelPopupView lesson(*view);
    lesson.ShowOnce(
        [key = key] { return !Preferences::GetBool(key); }, [key = key] { Preferences::SetBool(key, false); });
    LevelManager::Instance()->AddPopupViewInQueueTask(rank, std::move(lesson), QueueTaskScenesType::Normal);
}

} // namespace vistoro
