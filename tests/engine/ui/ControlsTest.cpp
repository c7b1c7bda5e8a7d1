#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "support/ViewTest.h"

namespace engine {
namespace {

class ControlsTest : public test::ViewTest { };

constexpr const char* PlainButton = R"({ "name": "Button", "rect": { "size": [300, 120] }, "components": [
    { "type": "Image" }, { "type": "Button", "pressScale": 0.9 }] })";

TEST_F(ControlsTest, OnlyInteractableButtonsReact)
{
    const Ref<Object> object = Make(PlainButton);
    const Ref<Button> button = object->GetComponent<Button>();
    const Ref<CanvasGroup> group = canvas->AddComponent<CanvasGroup>();
    int clicks = 0;
    button->onClick.Add([&] { ++clicks; });
    Step();
    Tap(object);
    EXPECT_EQ(clicks, 1);

    button->SetInteractable(false);
    Tap(object);
    button->Press();
    button->SetInteractable(true);
    group->SetInteractable(false);
    Tap(object);
    EXPECT_EQ(clicks, 1);
    group->SetInteractable(true);
    button->Press();
    EXPECT_EQ(clicks, 2);
}

TEST_F(ControlsTest, APressedButtonShrinksAndComesBack)
{
    const Ref<Object> object = Make(PlainButton);
    Transform& place = object->GetTransform();
    Step();
    float sizeInClick = 0;
    object->GetComponent<Button>()->onClick.Add([&] { sizeInClick = place.LocalScale().x; });
    Touches::ScriptDown(PixelOf(object));
    Step(20);
    EXPECT_NEAR(place.LocalScale().x, 0.9f, 1e-5);
    Touches::ScriptUp();
    Step();
    EXPECT_EQ(sizeInClick, 1); // what the click animates starts from the true size
    Step(20);
    EXPECT_EQ(place.LocalScale(), Vector3(1, 1, 1));

    // Whoever else scales the button meanwhile has the last word.
    Touches::ScriptDown(PixelOf(object));
    Step(3);
    place.SetLocalScale({ 2, 2, 2 });
    Touches::ScriptUp();
    Step(20);
    EXPECT_EQ(place.LocalScale(), Vector3(2, 2, 2));

    // Hidden while a finger holds it.
    place.SetLocalScale({ 1, 1, 1 });
    Touches::ScriptDown(PixelOf(object));
    Step(3);
    object->SetActive(false);
    EXPECT_EQ(place.LocalScale(), Vector3(1, 1, 1));
    Touches::ScriptUp();
    Step();
}

TEST_F(ControlsTest, OneToggleOfAGroupIsOn)
{
    const Ref<Object> row = Make(R"({ "name": "Row", "rect": { "size": [600, 100] }, "components": [
        { "type": "ToggleGroup" }, { "type": "RowLayout" }], "children": [
        { "name": "A", "rect": { "size": [200, 100] }, "components": [
          { "type": "Image" }, { "type": "Toggle", "group": "Row", "on": true, "mark": "Mark", "offMark": "Rest" }],
          "children": [{ "name": "Mark" }, { "name": "Rest" }] },
        { "name": "B", "rect": { "size": [200, 100] }, "components": [
          { "type": "Image" }, { "type": "Toggle", "group": "Row" }] }] })");
    const Ref<Toggle> a = row->Child(0)->GetComponent<Toggle>(), b = row->Child(1)->GetComponent<Toggle>();
    std::string heard;
    a->onChanged.Add([&](bool on) { heard += on ? "A" : "a"; });
    b->onChanged.Add([&](bool on) { heard += on ? "B" : "b"; });
    Step();
    Tap(row->Child(0)); // it is on and stays on
    EXPECT_EQ(heard, "");
    EXPECT_FALSE(row->Find("A/Rest")->IsActive());
    Tap(row->Child(1));
    EXPECT_EQ(heard, "aB");
    EXPECT_FALSE(row->Find("A/Mark")->IsActive());
    EXPECT_TRUE(row->Find("A/Rest")->IsActive());
    EXPECT_EQ(row->GetComponent<ToggleGroup>()->On(), b);
    a->SetOn(true);
    a->SetOn(true);
    EXPECT_EQ(heard, "aBbA");
}

TEST_F(ControlsTest, SlidersKeepTheirValueBetweenTheEnds)
{
    const Ref<Object> object = Make(R"({ "name": "Slider", "rect": { "size": [400, 60] }, "components": [
        { "type": "Image" }, { "type": "Slider", "minimum": 10, "maximum": 20, "wholeNumbers": true, "fill": "Fill" }],
        "children": [{ "name": "Fill", "rect": { "anchor": "left-stretch", "size": [0, 0] } }] })");
    const Ref<Slider> slider = object->GetComponent<Slider>();
    std::vector<float> heard;
    slider->onChanged.Add([&](float value) { heard.push_back(value); });
    Step();
    EXPECT_EQ(slider->Value(), 10);
    Tap(object);
    EXPECT_EQ(RectOf(object->Child(0)).Size().x, 200);
    Drag(object, { 500, 0 }, 4);
    Touches::ScriptUp();
    Step();
    slider->SetValue(17.4f);
    slider->SetValue(17);
    EXPECT_EQ(heard, (std::vector<float> { 15, 18, 20, 17 }));
}

} // namespace
} // namespace engine
