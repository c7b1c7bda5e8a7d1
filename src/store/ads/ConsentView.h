#pragma once

#include "core/ViewBase.h"

namespace engine {
class Button;
}

namespace vistoro {

/// Asks once what the player allows with their data. Both answers are equally easy to give, and the game
/// is the same after either.
class ConsentView : public ViewBase {
public:
    static void Describe(engine::Type<ConsentView>& type);
    static void AskWhenWanted(); ///< from now on the consent service asks with this view

    std::string ClassName() const override { return "ConsentView"; }
    std::string ViewName() const override { return "consent"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TransitionLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnInitView() override;
    void OnShow(const ViewDatas&) override { SwallowFirstTaps(WhileTapping); } // it comes when the service answers
    void Back() override { } // no answer is no consent, and no refusal

private:
    void Answer(bool isAllowed);

    engine::Ref<engine::Button> allow, refuse, privacy;
};

} // namespace vistoro
