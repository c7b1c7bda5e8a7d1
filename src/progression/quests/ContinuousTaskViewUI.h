#pragma once

#include "progression/quests/ContinuousTaskLogic.h"
#include "progression/quests/QuestWidget.h"

#include <optional>

namespace engine {
class Label;
class Template;
} // namespace engine

namespace vistoro {

class ContinuousTaskCompleteEffectViewUI;
class ContinuousTaskViewUIPointImage;
struct CompleteTaskOnPassMap;
struct ContinuousTaskClickError;
struct OnFindItemLevelQuest;
struct SetContinuousTaskViewUIBgIsTop;

/// The perfect quest's place beside the picture: a ring with a point for each find, and what the
/// full ring pays.
///
/// It lags behind the rules. What was found has to fly here first, and by the time that a full
/// ring is seen, the next task may have its first finds.
class ContinuousTaskViewUI : public QuestWidget {
public:
    static void Describe(engine::Type<ContinuousTaskViewUI>& type);

    static engine::Ref<ContinuousTaskViewUI> Instance(); ///< that of the running level, or none

    void Show(const std::string& mapId); ///< once
    void SetFindCount(int count); ///< for developers: so many finds of the task are done

    void OnCreate() override;
    void OnUpdate() override;

private:
    using Finds = std::vector<EFindTreasureType>;

    void OnFind(const OnFindItemLevelQuest& event);
    void OnMiss(const ContinuousTaskClickError&);
    void OnPassMap(const CompleteTaskOnPassMap&);
    void OnSetIsTop(const SetContinuousTaskViewUIBgIsTop& event);
    void OnHelp();

    engine::Task<> ShowFind(ContinuousTaskViewData find, engine::Vector3 place);
    engine::Task<> ShowRewards();
    engine::Task<> TeachSpecialFind();
    void ShowLoss(int lost);
    void ShowPraise(const ContinuousTaskViewData& find, const engine::Vector3& place);
    void Teach(ContinuousTaskGuideData::Lesson lesson, std::vector<std::string> pages) const;

    void ShowTask(); ///< as the record has it
    void InitPoint(int count);
    void SetFillAmount(const Finds& schedule, int count, bool isAnimation);
    void RefreshFindCountText(int finds, int count);

    std::optional<ContinuousTaskLogic> logic;
    std::vector<engine::Routine> coroutines; // finds on their way into the ring
    std::vector<engine::Ref<ContinuousTaskViewUIPointImage>> continuousTaskViewUIPointImages; // the first find first
    std::vector<engine::Ref<engine::Object>> lines;
    engine::Ref<engine::Object> praise; // the last one
    engine::Routine reward;

    engine::Ref<engine::Object> continuousTaskViewUIPointImageOr, line_or; // copied for each find
    engine::Ref<engine::Object> pointFather, lineFather;
    engine::Ref<engine::Label> coin_text;
    engine::Ref<engine::Label> timeText; // finds of those needed, or the time that is left
    engine::Ref<engine::Object> coinStartPos;
    engine::Ref<engine::Object> emojiSceneObject; // the sad face
    engine::Ref<engine::Template> completeEffect;
};

} // namespace vistoro
