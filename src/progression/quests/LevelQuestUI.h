#pragma once

#include "engine/types/Curve.h"
#include "progression/quests/LevelQuestUILogic.h"
#include "progression/quests/QuestWidget.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
} // namespace engine

namespace vistoro {

struct IsLevelQuestTreasure;
struct LevelLeaveEvent;
struct LevelQuestOpenEvent;
struct OnFindItemLevelQuest;
struct SetLevelQuestUIIsTop;

/// The time quest's place beside the picture: what to find, and a ring that runs empty.
///
/// Its life is a few stories that follow each other, each a task: `Open`, then `Celebrate` or
/// `Mourn` for each target. In between, and only while nothing covers the level, the clock runs.
class LevelQuestUI : public QuestWidget {
public:
    static void Describe(engine::Type<LevelQuestUI>& type);

    void Init(const engine::Ref<ResumableMapLevel>& level); ///< once
    const LevelQuestUILogic& Logic() const { return *logic; }
    const engine::Ref<engine::Image>& TargetImage() const { return mainImage; }

    void OnCreate() override;
    void OnUpdate() override;

private:
    enum class Phase {
        Playing, ///< one of the stories
        Running, ///< the player searches
        Resting, ///< nothing to ask for, until another quarter opens
    };

    engine::Task<> Open();
    engine::Task<> Celebrate(std::vector<engine::Vector3> places);
    engine::Task<> Mourn();
    void ShowNextTarget();
    void ShowThumbnail();
    void ShowTime();
    void FlyThumbnail(const engine::Vector3& place) const;
    void FlyReward() const;
    void DropReward() const;

    void OnButtonClick();
    void OnFind(const OnFindItemLevelQuest& event);
    void OnLevelSettled(const LevelQuestOpenEvent&);
    void OnAsked(const IsLevelQuestTreasure& event);
    void OnSetIsTop(const SetLevelQuestUIIsTop& event);
    void OnLeave(const LevelLeaveEvent& event);

    std::optional<LevelQuestUILogic> logic;
    Phase phase = Phase::Playing;

    engine::Ref<engine::CanvasGroup> mainCanvasGroup;
    engine::Ref<engine::Image> mainImage; // the target
    engine::Ref<engine::Image> timeImage;
    engine::Ref<engine::Label> timeText;
    engine::Gradient gradientTarget; // the ring's colour, by what is left
    engine::Color textBlueColor, textRedColor; // of the time
    engine::Ref<engine::Object> textImage; // what the target pays, from the second quest level on
    engine::Ref<engine::Label> coinText;
    engine::Ref<engine::Object> findit_tip;
    engine::Ref<engine::Object> completeImage, levelQuestRotateEffect;
    engine::Ref<engine::Object> face; // of a lost reward
    engine::Ref<engine::Object> coinStartPos;
    engine::Ref<engine::Object> flyTextEndPos;
};

} // namespace vistoro
