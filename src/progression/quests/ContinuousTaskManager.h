#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Template;
}

namespace vistoro {

class ContinuousTaskViewUI;
struct LevelQuestOpenEvent;
struct LevelViewShowEvent;

/// Brings the perfect quest's widget into the column beside a Find-it picture, on whose object
/// it lies. New players get it in the middle of their first map, when they know the game.
class ContinuousTaskManager : public engine::Component {
public:
    static void Describe(engine::Type<ContinuousTaskManager>& type);

    void OnCreate() override;

private:
    void OnLevelShown(const LevelViewShowEvent&) { TryLoadLevelQuestItemUI(); }
    void OnLevelSettled(const LevelQuestOpenEvent&) { TryLoadLevelQuestItemUI(); }
    void TryLoadLevelQuestItemUI();

    engine::Ref<engine::Template> continuousTaskUI;
    engine::Ref<ContinuousTaskViewUI> continuousTaskUIInstance;
};

} // namespace vistoro
