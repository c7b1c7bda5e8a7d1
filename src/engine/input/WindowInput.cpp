#include "engine/input/WindowInput.h"

#include "engine/app/Window.h"
#include "engine/input/TouchFeed.h"
#include "engine/input/TypedInput.h"
#include "engine/render/Screen.h"

#include <SDL.h>

namespace engine {

namespace {

constexpr TouchFeed::Source LeftButton { TouchFeed::Source::Mouse, 0 };

bool IsOnScreen(Vector2 position)
{
    return Rect { 0, 0, Screen::Size().x, Screen::Size().y }.Contains(position); // not on the bars
}

void TakeMouse(const SDL_Event& event)
{
    // Fingers report themselves; the mouse that the library makes of them would be one too many.
    if (event.type == SDL_MOUSEMOTION && event.motion.which != SDL_TOUCH_MOUSEID) {
        const Vector2 position =
            Window::ToScreen(static_cast<float>(event.motion.x), static_cast<float>(event.motion.y));
        TouchFeed::Hover(position);
        TouchFeed::Move(LeftButton, position);
        return;
    }
    if (event.type == SDL_MOUSEMOTION || event.button.which == SDL_TOUCH_MOUSEID
        || event.button.button != SDL_BUTTON_LEFT) {
        return;
    }
    const Vector2 position = Window::ToScreen(static_cast<float>(event.button.x), static_cast<float>(event.button.y));
    TouchFeed::Move(LeftButton, position);
    if (event.type == SDL_MOUSEBUTTONUP) {
        TouchFeed::Up(LeftButton);
    } else if (IsOnScreen(position)) {
        TouchFeed::Down(LeftButton, position);
    }
}

void TakeWheel(const SDL_MouseWheelEvent& event)
{
    const Vector2 position = Window::ToScreen(static_cast<float>(event.mouseX), static_cast<float>(event.mouseY));
    if (event.which != SDL_TOUCH_MOUSEID && IsOnScreen(position)) {
        TouchFeed::Turn(position, event.preciseY);
    }
}

void TakeFinger(const SDL_TouchFingerEvent& event)
{
    SDL_Window* window = SDL_GetWindowFromID(event.windowID);
    if (event.touchId == SDL_MOUSE_TOUCHID || window == nullptr) {
        return;
    }
    int width = 0, height = 0;
    SDL_GetWindowSize(window, &width, &height);
    const Vector2 position =
        Window::ToScreen(event.x * static_cast<float>(width), event.y * static_cast<float>(height));
    const TouchFeed::Source finger { TouchFeed::Source::Screen, event.fingerId };
    TouchFeed::Move(finger, position);
    if (event.type == SDL_FINGERUP) {
        TouchFeed::Up(finger);
    } else if (event.type == SDL_FINGERDOWN && IsOnScreen(position)) {
        TouchFeed::Down(finger, position);
    }
}

Key KeyOf(SDL_Keycode code)
{
    switch (code) {
    case SDLK_ESCAPE:
    case SDLK_AC_BACK:
        return Key::Back;
    case SDLK_RETURN:
    case SDLK_KP_ENTER:
        return Key::Enter;
    case SDLK_BACKSPACE:
        return Key::Backspace;
    case SDLK_DELETE:
        return Key::Delete;
    case SDLK_LEFT:
        return Key::Left;
    case SDLK_RIGHT:
        return Key::Right;
    case SDLK_UP:
        return Key::Up;
    case SDLK_DOWN:
        return Key::Down;
    case SDLK_HOME:
        return Key::Home;
    case SDLK_END:
        return Key::End;
    case SDLK_TAB:
        return Key::Tab;
    case SDLK_SPACE:
        return Key::Space;
    case SDLK_a:
        return Key::A;
    case SDLK_c:
        return Key::C;
    case SDLK_t:
        return Key::T;
    case SDLK_v:
        return Key::V;
    case SDLK_x:
        return Key::X;
    case SDLK_z:
        return Key::Z;
    default:
        return Key::None;
    }
}

void TakeKey(const SDL_KeyboardEvent& event)
{
    if (const Key key = KeyOf(event.keysym.sym); key != Key::None) {
        TypedInput::Press(
            { key, (event.keysym.mod & KMOD_SHIFT) != 0, (event.keysym.mod & KMOD_CTRL) != 0, event.repeat != 0 });
    }
}

/// The events of other kinds are for others.
void TakeEvent(const SDL_Event& event)
{
    switch (event.type) {
    case SDL_MOUSEMOTION:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
        TakeMouse(event);
        break;
    case SDL_MOUSEWHEEL:
        TakeWheel(event.wheel);
        break;
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
        TakeFinger(event.tfinger);
        break;
    case SDL_KEYDOWN:
        TakeKey(event.key);
        break;
    case SDL_TEXTINPUT:
        TypedInput::Text(event.text.text);
        break;
    case SDL_WINDOWEVENT:
        // Where the fingers are let go is not told to a window without the focus.
        if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
            Touches::ReleaseAll();
        }
        break;
    default:
        break;
    }
}

} // namespace

void WindowInput::Begin()
{
    Window::AddListener([](const SDL_Event& event) {
        TakeEvent(event);
        return false;
    });
}

} // namespace engine
