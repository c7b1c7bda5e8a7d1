#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Template;
}

namespace vistoro {

class LevelQuestUI;
struct LevelQuestOpenEvent;
struct LevelViewShowEvent;

/// Decides whether a Find-it or Match level gets the time quest, and brings its widget into the
/// column beside the picture. It lies on the column's object.
///
/// In Find-it the player first finds some things in peace.
class LevelQuestManager : public engine::Component {
public:
    static void Describe(engine::Type<LevelQuestManager>& type);

    void OnCreate() override;

private:
    void OnLevelShown(const LevelViewShowEvent&) { TryLoadLevelQuestItemUI(); }
    void OnLevelSettled(const LevelQuestOpenEvent&) { TryLoadLevelQuestItemUI(); }
    void TryLoadLevelQuestItemUI();

    engine::Ref<engine::Template> levelQuestUI;
    engine::Ref<LevelQuestUI> loadLevelQuestUI;
};

} // namespace vistoro
