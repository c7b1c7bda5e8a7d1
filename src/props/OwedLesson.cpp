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
    const auto opened = [key = key](const engine::Ref<ViewBase>&) { Preferences::SetBool(key, false); };
    LevelPopupView lesson(*view, LevelPopupView::OpenCallBack(opened));
    lesson.isDue = [key = key] { return Preferences::GetBool(key); }; // each find may queue it once more
    LevelManager::Instance()->AddPopupViewInQueueTask(rank, std::move(lesson), QueueTaskScenesType::Normal);
}

} // namespace vistoro
