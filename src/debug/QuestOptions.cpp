/*
 * Sets how many finds the perfect quest of the open level has counted. The number is first entered
 * in `finds` and reaches the quest only when the operation is pressed.
 */
#include "debug/Subjects.h"
#include "progression/quests/ContinuousTaskViewUI.h"

namespace vistoro {

namespace {

/// The perfect quest of the running level.
class QuestOptions {
public:
    static void Describe(engine::Type<QuestOptions>& type)
    {
        constexpr const char* Group = "连续任务";
        type.Field("AddContinuousTaskFindCount", &QuestOptions::finds).Category(Group).Label("连续任务进度");
        type.Operation("ApplyContinuousTaskFindCount", &QuestOptions::ApplyContinuousTaskFindCount)
            .Category(Group)
            .Label("设置连续任务");
    }

private:
    void ApplyContinuousTaskFindCount()
    {
        const engine::Ref<ContinuousTaskViewUI> quest = ContinuousTaskViewUI::Instance();
        // Raises instead of returning quietly, so that a script which presses this learns that
        // nothing was set.
        if (!quest) {
            throw engine::InvalidOperation("No level with a perfect quest is open");
        }
        quest->SetFindCount(finds);
    }

    int finds = 0;
};

} // namespace

void AddQuestOptions()
{
    AddOptions<QuestOptions>();
}

} // namespace vistoro
