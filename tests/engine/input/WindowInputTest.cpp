#include "support/TestApp.h"

#include "engine/input/Keys.h"
#include "engine/input/Touches.h"

#include <SDL.h>

namespace engine {
namespace {

/// Puts events into the library's own queue, as a window would.
class WindowInputTest : public test::AppTest {
protected:
    WindowInputTest() { Draw({ 400, 400 }); } // the game area is the 260 pixels in the middle

    static void Push(SDL_Event event) { ASSERT_EQ(SDL_PushEvent(&event), 1); }
    static void PushButton(Uint32 type, int x, int y, Uint32 mouse = 0, Uint8 button = SDL_BUTTON_LEFT)
    {
        SDL_Event event {};
        event.button = { type, 0, 0, mouse, button, type == SDL_MOUSEBUTTONDOWN ? Uint8 { SDL_PRESSED } : Uint8 { 0 },
            1, 0, x, y };
        Push(event);
    }
    static void PushFinger(Uint32 type, SDL_TouchID device, float x, float y)
    {
        int count = 0;
        SDL_Event event {};
        event.tfinger = { type, 0, device, 77, x, y, 0, 0, 1, 1 };
        while (SDL_GetWindowFromID(event.tfinger.windowID) == nullptr && count++ < 1000) {
            ++event.tfinger.windowID; // the first window that there is
        }
        Push(event);
    }
};

TEST_F(WindowInputTest, TheLeftMouseButtonIsAFinger)
{
    PushButton(SDL_MOUSEBUTTONDOWN, 100, 50);
    Step();
    ASSERT_EQ(Touches::All().size(), 1u);
    EXPECT_EQ(Touches::All()[0].finger, 0);
    EXPECT_EQ(Touches::All()[0].position, Vector2(30, 350));
    PushButton(SDL_MOUSEBUTTONUP, 110, 50);
    Step();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Moved);
    Step();
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Ended);
    Step();

    PushButton(SDL_MOUSEBUTTONDOWN, 20, 50); // on a bar
    PushButton(SDL_MOUSEBUTTONDOWN, 100, 50, 0, SDL_BUTTON_RIGHT);
    Step();
    EXPECT_TRUE(Touches::All().empty());

    EXPECT_TRUE(Touches::ComeFromMouse());
    PushFinger(SDL_FINGERDOWN, 1, 0.5f, 0.25f);
    Step();
    EXPECT_FALSE(Touches::ComeFromMouse());
}

TEST_F(WindowInputTest, TheWheelTurnsNothingFromABlackBar)
{
    for (const int x : { 20, 380, 200 }) {
        SDL_Event event {};
        event.type = SDL_MOUSEWHEEL;
        event.wheel.y = 1;
        event.wheel.preciseY = 1;
        event.wheel.mouseX = x;
        event.wheel.mouseY = 50;
        Push(event);
        Step(3);
        EXPECT_EQ(Touches::All().size(), x == 200 ? 2u : 0u) << x;
    }
}

TEST_F(WindowInputTest, FingersCountOnceHoweverTheLibraryReportsThem)
{
    PushFinger(SDL_FINGERDOWN, 1, 0.5f, 0.25f);
    PushButton(SDL_MOUSEBUTTONDOWN, 200, 100, SDL_TOUCH_MOUSEID);
    PushFinger(SDL_FINGERDOWN, SDL_MOUSE_TOUCHID, 0.5f, 0.25f);
    Step();
    ASSERT_EQ(Touches::All().size(), 1u);
    EXPECT_EQ(Touches::All()[0].finger, 0);
    EXPECT_EQ(Touches::All()[0].position, Vector2(130, 300));
}

TEST_F(WindowInputTest, LosingTheFocusLiftsTheFingers)
{
    PushButton(SDL_MOUSEBUTTONDOWN, 200, 50);
    Step();
    SDL_Event event {};
    event.type = SDL_WINDOWEVENT;
    event.window.event = SDL_WINDOWEVENT_FOCUS_LOST;
    Push(event);
    Step();
    ASSERT_EQ(Touches::All().size(), 1u);
    EXPECT_EQ(Touches::All()[0].phase, TouchPhase::Ended);
}

TEST_F(WindowInputTest, EscapeIsTheBackKeyAndHoldingItCountsOnce)
{
    SDL_Event event {};
    event.type = SDL_KEYDOWN;
    event.key.keysym.sym = SDLK_ESCAPE;
    Push(event);
    Step();
    EXPECT_TRUE(Keys::WentDown(Key::Back));
    event.key.repeat = 1;
    Push(event);
    Step();
    EXPECT_FALSE(Keys::WentDown(Key::Back));
}

} // namespace
} // namespace engine
