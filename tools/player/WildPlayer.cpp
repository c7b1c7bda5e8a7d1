#include "player/WildPlayer.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/app/Random.h"
#include "engine/input/Keys.h"
#include "engine/input/Touches.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "player/Finder.h"

#include <fmt/format.h>

#include <limits>

namespace player {

using namespace engine;
using vistoro::LevelManager;

WildPlayer::WildPlayer(const Hand& hand)
    : hand(hand),
      chance(static_cast<unsigned>(Random::Whole(0, std::numeric_limits<int>::max())))
{
}

void WildPlayer::Play(double seconds)
{
    const int width = Screen::WindowWidth(), height = Screen::Height();
    for (const double end = Clock::UnscaledTime() + seconds; Clock::UnscaledTime() < end && !App::IsQuitting();) {
        Act();
        hand.Wait(Any(4) == 0 ? 0.8 : 0.1);
    }
    Screen::SetWindowSize(width, height);
}

void WildPlayer::Act()
{
    const int mood = Any(100);
    if (mood < 50) {
        TapThing();
    } else if (mood < 55) {
        TapWithThumbs();
    } else if (mood < 70) {
        TapButton();
    } else if (mood < 80) {
        hand.Drag(AnyPlace(), AnyPlace(), 0.1 + 0.1 * Any(4));
    } else if (mood < 85) {
        const float width = Screen::Size().x;
        hand.Pinch(AnyPlace(), width * 0.1f * static_cast<float>(1 + Any(8)),
            width * 0.1f * static_cast<float>(1 + Any(8)), 0.2);
    } else if (mood < 90) {
        PutFingers();
    } else if (mood < 94) {
        Keys::ScriptPress(Key::Back);
        hand.Wait(Hand::FrameLength);
    } else if (mood < 98) {
        hand.Tap(AnyPlace());
    } else if (mood < 99) {
        TurnWindow();
    } else {
        LookAway();
    }
}

/// One that is hidden in sight; there may lie anything over it.
void WildPlayer::TapThing()
{
    const auto& shell = LevelManager::InstanceExists() ? LevelManager::Instance()->ActiveLevelViewBase() : nullptr;
    if (!shell || LevelManager::LoadType() != LevelManager::ELoadType::Loaded) {
        return;
    }
    std::vector<Vector2> places;
    const Vector2 screen = Screen::Size();
    const std::vector<Ref<Object>> things = shell->MapLevelBase()->ItemsInReach();
    for (const Ref<Object>& thing : things) {
        const Vector2 place = Camera::Main()->WorldToScreen(thing->GetTransform().Position());
        if (Rect { 0, 0, screen.x, screen.y }.Contains(place)) {
            places.push_back(place);
        }
    }
    if (!places.empty()) {
        hand.Tap(places[static_cast<std::size_t>(Any(static_cast<int>(places.size())))]);
    } else if (!things.empty()) { // towards one of them
        const Vector2 place = Camera::Main()->WorldToScreen(
            things[static_cast<std::size_t>(Any(static_cast<int>(things.size())))]->GetTransform().Position());
        const Vector2 way = screen / 2 - place;
        hand.Drag(screen / 2, screen / 2 + way * (screen.x * 0.4f / way.Length()), 0.15);
    }
}

void WildPlayer::TapWithThumbs()
{
    const Vector2 places[] = { AnyPlace(), AnyPlace() };
    for (int tap = 0; tap < 8; ++tap) {
        Touches::ScriptDown(places[tap % 2], tap % 2);
        hand.Wait(Hand::FrameLength * (1 + Any(2)));
        Touches::ScriptUp((tap + 1) % 2);
    }
    Touches::ScriptUp(1);
    hand.Wait(Hand::FrameLength);
}

void WildPlayer::TapButton()
{
    std::vector<Ref<Object>> buttons;
    for (const Ref<Object>& root : Scenes::AllRoots()) {
        root->VisitAll([&](Object& object) {
            if (object.GetComponent<Button>() && IsVisible(object)) {
                buttons.push_back(&object);
            }
        });
    }
    if (!buttons.empty()) {
        const Object& button = *buttons[static_cast<std::size_t>(Any(static_cast<int>(buttons.size())))];
        Log::Info("wild: " + button.Name());
        hand.Tap(ScreenCenter(button));
    }
}

void WildPlayer::TurnWindow()
{
    constexpr std::pair<int, int> Shapes[] = { { 360, 800 }, { 540, 960 }, { 768, 1024 } };
    const auto [width, height] = Shapes[Any(3)];
    Screen::SetWindowSize(width, height);
}

void WildPlayer::LookAway()
{
    constexpr double Hours[] = { 0, 0.2, 3, 24, 200, -30 };
    App::Current().SetFocus(false);
    hand.Wait(0.2);
    Calendar::Set(Calendar::Now().AddSeconds(Hours[Any(6)] * 3600));
    App::Current().SetFocus(true);
}

void WildPlayer::PutFingers()
{
    const int count = 2 + Any(3);
    for (int finger = 0; finger < count; ++finger) {
        Touches::ScriptDown(AnyPlace(), finger);
        hand.Wait(Hand::FrameLength * Any(3));
    }
    for (int i = 0; i < 6; ++i) {
        Touches::ScriptMove(AnyPlace(), Any(count));
        hand.Wait(Hand::FrameLength);
    }
    for (int finger = 0; finger < count; ++finger) {
        Touches::ScriptUp((finger + 1) % count);
        hand.Wait(Hand::FrameLength * Any(3));
    }
}

Vector2 WildPlayer::AnyPlace()
{
    const Vector2 screen = Screen::Size();
    return { static_cast<float>(Any(static_cast<int>(screen.x))), static_cast<float>(Any(static_cast<int>(screen.y))) };
}

} // namespace player
