#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace engine {
class Button;
class Image;
class Label;
} // namespace engine

namespace vistoro {

/// A kind of challenge on the home screen: a tap shows its levels, its button plays the next one.
class ChallengeTypeItem : public engine::Component {
public:
    static void Describe(engine::Type<ChallengeTypeItem>& type);

    void Show(); ///< the progress as it is now
    void OnOpenLevelsView();
    void OnPlayButton();

    void OnCreate() override;

private:
    ChallengeType challengeType = ChallengeType::None;
    engine::Ref<engine::Image> bg;
    engine::Ref<engine::Button> playButton;
    engine::Ref<engine::Label> mainText, playText, scheduleText, useEnergyText;
};

} // namespace vistoro
