#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"
#include "progression/chest/ChestSystem.h"

#include <vector>

namespace engine {
class Image;
class Label;
class RectTransform;
class Slider;
class Sprite;
} // namespace engine

namespace vistoro {

class MoveEffect;
struct ChestHandOverEvent;
struct FindFeedbackEvent;

/// The chest beside the picture of a Find-it or Match level. Every find counts for it; the one
/// that fills it flies here, and then the ladder of chests hands it over. Meanwhile its place is
/// empty, and then the next one stands there. A tap shows the ladder.
///
/// It stands in the level's screen and lives as long as that. Players without chests never see it,
/// and neither do other modes.
class LevelChestWidget : public engine::Component {
public:
    static void Describe(engine::Type<LevelChestWidget>& type);

    void OnChestBtnClick();

    void OnEnable() override;
    void OnStart() override;
    void OnDisable() override;

private:
    void EverySecond();
    void UpdateChestStatus();
    void ShowProgress(int grade, int finds);
    void RefreshChestGray(bool isGray);

    void OnFind(const FindFeedbackEvent& event);
    engine::Task<> Fill(engine::Vector3 from, ChestSystem::Filled filled, engine::Action goOn);
    engine::Tween SendSpark(const engine::Vector3& from) const;
    void Bump();
    void ShowLadder(const ChestSystem::Filled& filled, const engine::Action& goOn);
    void OnHandOver(const ChestHandOverEvent& event);
    engine::Task<> OfferNextReward(); ///< one that was left behind

    engine::Ref<MoveEffect> moveEffect; ///< the columns beside the picture
    engine::Ref<engine::Image> _chestIcon;
    std::vector<engine::Ref<engine::Sprite>> chestSprites; ///< see `LookOfGrade`
    engine::Ref<engine::Slider> _progressBar;
    engine::Ref<engine::Label> _progressCount, _timeText;
    std::vector<engine::Ref<engine::Image>> _grayImgs;
    engine::Ref<engine::Object> center; ///< what bumps
    engine::Ref<engine::Object> _dontEffect; ///< the burst behind it

    bool isHandingOver = false; // what it shows is the grade that was filled
};

} // namespace vistoro
