#pragma once

#include "data/NativeDataBase.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <vector>

namespace engine {
class Button;
class LocalizedLabel;
class RectTransform;
} // namespace engine

namespace vistoro {

struct ChooseLevelGuideModel : NativeDataBase<ChooseLevelGuideModel> {
    static void Describe(engine::Type<ChooseLevelGuideModel>& type);
    bool isChooseLevelGuideComplete = false; ///< from the moment the lesson begins
};

/// The lesson of the first offer to choose a map, in a few steps. Each darkens the page,
/// lifts what it is about out of the dark, and waits for a tap there.
class ChooseLevelGuide : public engine::Component {
public:
    static void Describe(engine::Type<ChooseLevelGuide>& type);

    struct Step {
        static void Describe(engine::Type<Step>& type);

        std::vector<engine::Ref<engine::Object>> lit;
        engine::Ref<engine::RectTransform> target; ///< where to tap
        engine::Vector2 fingertip { 0.5f, 0.5f }; ///< of the hand, in shares of the target; beside what is to be read
        std::string text; ///< its key
    };
    using Listener = engine::Callback<void(int step)>;

    /// Once in a player's life. The listener hears of each tap, with the step from 0.
    void TryBegin(Listener onTapped);
    bool IsRunning() const { return isRunning; }

    void OnLateUpdate() override;

private:
    void Begin();
    void Show();
    void PointAtTarget();
    void OnTap();
    void Light(bool isLit) const;

    std::vector<Step> steps;
    engine::Ref<engine::Object> guideBg; // all of the lesson, in the dark; with a canvas group
    engine::Ref<engine::Button> tap; // lies over the target
    engine::Ref<engine::LocalizedLabel> text;
    engine::Ref<engine::RectTransform> hand;

    Listener onTapped;
    std::size_t current = 0;
    bool isRunning = false;
};

} // namespace vistoro
