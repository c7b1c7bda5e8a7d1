#pragma once

#include "core/ViewBase.h"

namespace engine {
class InputField;
class LocalizedLabel;
} // namespace engine

namespace vistoro {

/// What both questions about the game have in common. A top rating leads to the thanks, and
/// now and then on to the store's own review; any other one first asks what could be better,
/// and prepares a mail with the answer.
class RatePrompt : public ViewBase {
public:
    static void Describe(engine::Type<RatePrompt>& type);

    std::string ClassName() const override { return "RateView"; }
    std::string ViewName() const override { return "rate"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    /// Shown with whether a level runs.
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { }

protected:
    static constexpr int TopRating = 5;

    void ShowAdvice();
    void ShowThanks();

    int rateStarNum = 0; ///< 0 until the player has chosen
    engine::Ref<engine::Object> asking; ///< all that goes when the thanks come
    engine::Ref<engine::Object> question, advice, thanks; ///< one after the other

private:
    void Submit();
    void Dismiss(); ///< closed without an answer
    void TryInAppReview() const;

    engine::Ref<engine::LocalizedLabel> title;
    engine::Ref<engine::InputField> adviceInput;
    engine::Ref<engine::Object> closeButton;
    bool showIsInLevel = false;
};

} // namespace vistoro
