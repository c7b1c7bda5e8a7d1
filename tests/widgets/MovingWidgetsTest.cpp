#include "engine/text/Label.h"
#include "engine/ui/Image.h"
#include "support/GameViews.h"
#include "widgets/AripartLine.h"
#include "widgets/MulSliderWidget.h"
#include "widgets/PropsItemWidget.h"
#include "widgets/SpineSequence.h"

#include <numeric>

namespace vistoro {
namespace {

using engine::Object;
using engine::RectTransform;
using engine::Ref;

class MovingWidgetsTest : public test::ViewsTest {
protected:
    Ref<Object> Make(const std::string& data)
    {
        return engine::Instantiate(KeepAsset(std::make_unique<engine::Template>(engine::Json::Parse(data))));
    }
};

TEST_F(MovingWidgetsTest, TheMultiplierIsTheZoneUnderThePointer)
{
    const Ref<Object> bar = MakeWidget("Widgets/MulSlider");
    const auto slider = bar->GetComponent<MulSliderWidget>();
    const auto pointer = RectTransform::Of(bar->Find("Pointer"));
    int multiplier = 0;
    float left = 0, right = 0;
    slider->InitWidget([&](int value) { multiplier = value; });
    for (int i = 0; i < 180; ++i) { // there and back
        Step();
        const float place = pointer->AnchoredPosition().x;
        left = std::min(left, place), right = std::max(right, place);
        EXPECT_EQ(multiplier, std::abs(place) <= 73 ? 5 : std::abs(place) <= 220 ? 3 : 2) << place;
    }
    EXPECT_NEAR(left, -370, 5);
    EXPECT_NEAR(right, 370, 5);

    slider->StopPoint();
    const float stopped = pointer->AnchoredPosition().x;
    Step(10);
    EXPECT_EQ(pointer->AnchoredPosition().x, stopped);
}

TEST_F(MovingWidgetsTest, ARewardFliesAwayInCopiesAndIsThereForTheNextOne)
{
    const Ref<Object> object = MakeWidget("PropsItemWidget");
    const auto reward = object->GetComponent<PropsItemWidget>();
    const auto icon = object->FindComponent<engine::Image>(true);
    const auto count = object->Find("Count")->GetComponent<engine::Label>();
    reward->InitPropsItem({ PropsType::Compass, 9 }, false);
    reward->InitPropsItem({ PropsType::Coin, 3 }, false);
    ASSERT_TRUE(app->StepUntil([&] { return icon->GetObject().IsActive(); }));
    Step(5);
    EXPECT_EQ(icon->ActiveSprite(), engine::Assets::LoadNow<engine::Sprite>("Props/coin"));
    EXPECT_EQ(count->Text(), "3");
    reward->NumChange(6, 0.2f);
    Step(15);
    EXPECT_EQ(count->Text(), "x6");
    EXPECT_EQ(reward->Num(), 6);

    int landed = 0;
    reward->CurveFlyCollectProps({ 2, 4 }, { 0, 4 }, 5, 1, [&] { ++landed; });
    EXPECT_FALSE(icon->GetObject().IsActive());
    Step(105);
    EXPECT_EQ(landed, 0);
    Step(6); // the last one starts after 0.8 s
    EXPECT_EQ(landed, 1);
    reward->InitPropsItem(PropsType::Coin, 4, true);
    Step(30);
    EXPECT_TRUE(icon->GetObject().IsActive());
    EXPECT_EQ(object->ChildCount(), 2); // all copies are back in their pool
}

TEST_F(MovingWidgetsTest, AFigurePlaysItsMovementsInOrderAndTellsOfEachOnce)
{
    const Ref<Object> owl =
        Make(R"({ "name": "Owl", "rect": {}, "components": [ { "type": "SkeletonGraphic", "skeleton": "owl" },
        { "type": "SpineSequence", "SpineGraphic": "Owl", "SequenceAnimList": [
            { "AnimName": "wave", "IsLoop": true }, { "AnimName": "wave" }, { "AnimName": "idle", "IsLoop": true } ] } ] })");
    const auto sequence = owl->GetComponent<SpineSequence>();
    std::string told;
    for (std::size_t i = 0; i < 3; ++i) {
        sequence->SequenceAnimList[i].CallBack.Add([&told, i] { told += std::to_string(i); });
    }
    sequence->Init("explorer");
    sequence->PlaySequence();
    Step(60 * 2);
    EXPECT_EQ(told, "0");
    Step(60 * 12); // the last one goes round several times
    EXPECT_EQ(told, "012");

    sequence->Init({});
    Step(120);
    EXPECT_EQ(told, "012");
}

TEST_F(MovingWidgetsTest, TravellersTurnAtEachCornerAndVanishAtTheEnd)
{
    EXPECT_NEAR(AripartLine::GetIncludedAngle({ 1, 0 }, { 0, 2 }), 90.0027f, 0.0001f);
    EXPECT_NEAR(AripartLine::GetIncludedAngle({ 1, 0 }, { 0, -2 }), -90.0027f, 0.0001f);

    const Ref<Object> line = Make(R"({ "name": "Line", "components": [ { "type": "AripartLine", "taget": "Duck",
            "points": ["A", "B", "C"], "speed": 2, "anglesSpeed": 360, "minTime": 1, "maxTime": 1 } ],
        "children": [ { "name": "Duck", "active": false, "transform": { "rotation": 300 } }, { "name": "A" },
            { "name": "B", "transform": { "position": [1, 0] } }, { "name": "C", "transform": { "position": [1, 2] } } ] })");
    Step(62);
    ASSERT_EQ(line->ChildCount(), 5);
    const Ref<Object> duck = line->Child(4);
    Step(55);
    EXPECT_NEAR(duck->GetTransform().Position().x, 1, 0.1f);
    EXPECT_GT(duck->GetTransform().Position().y, 0.3f);
    EXPECT_NEAR(duck->GetTransform().Angles().z, 30, 13); // through 360
    Step(60);
    EXPECT_FALSE(duck);
}

} // namespace
} // namespace vistoro
