#pragma once

#include "engine/async/Routine.h"
#include "engine/types/Actions.h"
#include "rating/RatePrompt.h"

#include <vector>

namespace engine {
class Image;
class Label;
class Sprite;
} // namespace engine

namespace vistoro {

/// Asks for one to five stars. With fewer than five the stars move up and stay, so that the player can
/// think again while writing.
class RateView : public RatePrompt {
public:
    static void Describe(engine::Type<RateView>& type);

    EViewShow ViewShow() const override { return EViewShow::Scale; }

    void OnInitView() override;

private:
    void ChooseStars(int count);
    void ShowChosen();
    engine::Task<> GoOn(); ///< to what follows the first choice, or the last

    engine::Ref<engine::RectTransform> starRow;
    std::vector<engine::Ref<engine::Image>> stars;
    engine::Ref<engine::Sprite> chosenStar;
};

/// Asks whether the player likes the game: yes or no.
class RateViewOptimization : public RatePrompt {
public:
    static void Describe(engine::Type<RateViewOptimization>& type);

    EViewShow ViewShow() const override { return EViewShow::None; }

    void OnShow(const ViewDatas& datas) override;
    void OnUpdate() override;

private:
    engine::Task<> ShowStars();
    void OnYes();
    void OnNo() { ShowAdvice(); }

    std::vector<engine::Ref<engine::Object>> stars;
    engine::Ref<engine::Object> answers;
    engine::Routine starShow;
};

} // namespace vistoro
