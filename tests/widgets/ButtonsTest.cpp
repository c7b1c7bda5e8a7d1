#include "Game.h"
#include "core/MusicManager.h"
#include "engine/audio/AudioSource.h"
#include "engine/ui/Button.h"
#include "support/ViewTest.h"
#include "widgets/ButtonToggle.h"

namespace vistoro {
namespace {

using engine::Object;
using engine::Ref;
using engine::Touches;

class ButtonsTest : public engine::test::ViewTest {
protected:
    ButtonsTest() { RegisterGameTypes(); }
};

TEST_F(ButtonsTest, OnlyAButtonThatWorksClicksAndGivesWay)
{
    const Ref<Object> music = engine::Instantiate(KeepAsset(std::make_unique<engine::Template>(engine::Json::Parse(
        R"({ "name": "Music", "components": [ { "type": "MusicManager", "clips": ["btn_click"] } ] })"))));
    const Ref<Object> button = Make(R"({ "name": "Button", "rect": { "size": [300, 150] },
        "components": [ { "type": "Image" }, { "type": "Button" }, { "type": "ButtonAnimation" } ] })");
    const auto hasClicked = [&] {
        for (const auto& source : music->FindComponents<engine::AudioSource>()) {
            if (source->Clip()) {
                return true;
            }
        }
        return false;
    };
    for (const bool works : { false, true }) {
        button->GetComponent<engine::Button>()->SetInteractable(works);
        Touches::ScriptDown(PixelOf(button));
        Step(12);
        EXPECT_EQ(hasClicked(), works);
        EXPECT_NEAR(button->GetTransform().LocalScale().x, works ? 0.85f : 1, 0.001f);
        Touches::ScriptUp();
        Step(20);
        EXPECT_EQ(button->GetTransform().LocalScale().x, 1);
    }
}

TEST_F(ButtonsTest, AToggleShowsAndTellsWhatItIsNow)
{
    const Ref<Object> object =
        Make(R"({ "name": "Toggle", "rect": { "size": [200, 100] }, "components": [ { "type": "Image" },
        { "type": "Button" }, { "type": "ButtonToggle", "btnItem": "Toggle", "objOn": "On", "objOff": "Off" } ],
        "children": [ { "name": "On" }, { "name": "Off" } ] })");
    std::string told;
    object->GetComponent<ButtonToggle>()->Init(true, [&](bool isOn) { told += isOn ? '1' : '0'; });
    EXPECT_TRUE(object->Find("On")->IsActive());
    EXPECT_FALSE(object->Find("Off")->IsActive());
    Tap(object);
    EXPECT_FALSE(object->Find("On")->IsActive());
    EXPECT_TRUE(object->Find("Off")->IsActive());
    Tap(object);
    EXPECT_EQ(told, "01");
}

} // namespace
} // namespace vistoro
