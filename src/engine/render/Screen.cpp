#include "engine/render/Screen.h"

#include "engine/app/App.h"
#include "engine/app/Window.h"
#include "engine/device/Device.h"

#include <SDL.h>

#include <algorithm>

namespace engine {

namespace {

constexpr double WidestRatio = 0.65; // width to height of the game area

struct ScreenState {
    ScreenState()
    {
        const Vector2 size = App::Current().Options().windowSize;
        Fit(static_cast<int>(size.x), static_cast<int>(size.y));
    }
    void Fit(int newWidth, int newHeight)
    {
        windowWidth = std::max(newWidth, 1);
        height = std::max(newHeight, 1);
        width = std::clamp(static_cast<int>(height * WidestRatio), 1, windowWidth);
    }

    int windowWidth = 1, width = 1, height = 1;
    Event<> resized;
};

} // namespace

int Screen::Width()
{
    return PerRun<ScreenState>().width;
}
int Screen::Height()
{
    return PerRun<ScreenState>().height;
}
int Screen::WindowWidth()
{
    return PerRun<ScreenState>().windowWidth;
}
int Screen::BarWidth()
{
    return (WindowWidth() - Width()) / 2;
}

Rect Screen::SafeArea()
{
    const Rect& part = Device::Facts().safeArea;
    return { part.x * Size().x, part.y * Size().y, part.width * Size().x, part.height * Size().y };
}

float Screen::PixelsPerCentimetre()
{
    constexpr float UsualDotsPerInch = 264, CentimetresPerInch = 2.54f;
    float dots = 0;
    const bool isKnown =
        App::Current().Options().hasWindow && SDL_GetDisplayDPI(0, &dots, nullptr, nullptr) == 0 && dots > 0;
    return (isKnown ? dots : UsualDotsPerInch) / CentimetresPerInch;
}

Event<>& Screen::Resized()
{
    return PerRun<ScreenState>().resized;
}

void Screen::SetWindowSize(int width, int height)
{
    ScreenState& state = PerRun<ScreenState>();
    const Vector2 before = Size();
    state.Fit(width, height);
    Window::Resize(state.windowWidth, state.height);
    if (Size() != before) {
        state.resized();
    }
}

} // namespace engine
