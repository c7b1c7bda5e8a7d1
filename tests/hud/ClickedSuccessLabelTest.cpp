#include "hud/ClickedSuccessLabel.h"

#include "engine/device/Device.h"
#include "engine/render/SpriteRenderer.h"
#include "level/LevelViewBase.h"
#include "support/GameViews.h"

namespace vistoro {
namespace {

using ClickedSuccessLabelTest = test::ViewsTest;

TEST_F(ClickedSuccessLabelTest, WhatWasFoundAtTheUpperEdgeIsNamedBelowTheNotch)
{
    engine::Device::Facts().safeArea = { 0, 0, 1, 0.95f };
    const auto label = MakeWidget("Level/FoundLabel")->GetComponent<ClickedSuccessLabel>();
    const auto topAfter = [&](float y) {
        FoundThing thing;
        thing.sprite = engine::Assets::LoadNow<engine::Sprite>("icons/coin");
        thing.position.y = y;
        label->ShowLabel(thing, "Coin");
        Step(60);
        return engine::RectTransform::Of(label->GetObject().Find("Back"))->WorldCorners()[1].y;
    };
    const float inTheMiddle = topAfter(1);
    EXPECT_NEAR(topAfter(2), inTheMiddle + 1, 0.01f) << "right above the find";
    EXPECT_LT(topAfter(6), 4.5f);
}

} // namespace
} // namespace vistoro
