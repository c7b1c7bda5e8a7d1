#include "engine/app/Window.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/types/Failure.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>

namespace engine {

namespace {

struct WindowState {
    ~WindowState()
    {
        if (window != nullptr) {
            SDL_DestroyWindow(window);
        }
        if (usesVideo) {
            SDL_QuitSubSystem(SDL_INIT_VIDEO);
        }
    }

    bool usesVideo = false;
    SDL_Window* window = nullptr; // owned
    std::vector<std::function<bool(const SDL_Event&)>> listeners;
};

[[noreturn]] void ThrowVideoFailure(const std::string& what)
{
    throw InvalidOperation(what + ": " + SDL_GetError());
}

void TellSize(const WindowState& state)
{
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(state.window, &width, &height);
    Screen::SetWindowSize(width, height);
}

/// Of the display that shows the window, in Hertz.
double DisplayRate(const WindowState& state)
{
    constexpr int Usual = 60;
    SDL_DisplayMode mode {};
    if (state.window != nullptr) {
        SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(state.window), &mode);
    }
    return mode.refresh_rate > 0 ? mode.refresh_rate : Usual;
}

/// Fast displays show each frame several times, so that the distances stay even, but none shows fewer frames than a
/// slow one.
int RefreshesPerFrame(double displayRate)
{
    constexpr double LeastRate = 58; // what is called 60 may be a little less
    return std::max(1, static_cast<int>(displayRate / LeastRate));
}

/// The wished shape, as large as it fits on the screen with its frame: what one looks for is small.
Vector2 FittingSize(const Vector2& wished)
{
    constexpr float FrameHeight = 80; // points: a title above, and as much below since windows open centred
    SDL_Rect room {};
    if (SDL_GetDisplayUsableBounds(0, &room) != 0) {
        return wished;
    }
    const float width = static_cast<float>(room.w), height = static_cast<float>(room.h) - FrameHeight;
    return wished * std::min(width / wished.x, height / wished.y);
}

void HandleWindowEvent(const WindowState& state, const SDL_WindowEvent& event)
{
    switch (event.event) {
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        TellSize(state);
        Painter::DrawNextFrame();
        break;
    case SDL_WINDOWEVENT_DISPLAY_CHANGED:
        SDL_GL_SetSwapInterval(RefreshesPerFrame(DisplayRate(state)));
        break;
    case SDL_WINDOWEVENT_EXPOSED:
        Painter::DrawNextFrame();
        break;
    case SDL_WINDOWEVENT_FOCUS_GAINED:
        SDL_DisableScreenSaver();
        App::Current().SetFocus(true);
        break;
    case SDL_WINDOWEVENT_FOCUS_LOST:
    case SDL_WINDOWEVENT_MINIMIZED:
        SDL_EnableScreenSaver();
        App::Current().SetFocus(false);
        break;
    default:
        break;
    }
}

} // namespace

void Window::Open()
{
    const AppOptions& options = App::Current().Options();
    if (!options.draws) {
        return;
    }
    WindowState& state = PerRun<WindowState>();
    if (!options.hasWindow) {
        SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"); // a run without a window ends as any other program
    }
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", options.title.c_str(), 0); // the program's name in some taskbars
    SDL_SetHint(SDL_HINT_APP_NAME, options.title.c_str()); // in sound mixers, and for who keeps the screen awake
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0"); // or some desktops drop all their effects meanwhile
    // Software drivers do much of their work inside the calls; a thread of theirs takes it over.
    SDL_setenv("mesa_glthread", "true", 0);
    SDL_setenv("MESA_DEBUG", "silent", 0); // or it reports the line above
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) {
        ThrowVideoFailure("No display can be used");
    }
    state.usesVideo = true;
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (options.hasWindow && (driver == "offscreen" || driver == "dummy")) { // what the library falls back to
        throw InvalidOperation("No display can be used: there is none at DISPLAY or WAYLAND_DISPLAY");
    }
    SDL_DisableScreenSaver();

    const Vector2 size = options.hasWindow ? FittingSize(options.windowSize) : options.windowSize;
    const int width = static_cast<int>(size.x), height = static_cast<int>(size.y);
    const Uint32 flags = options.hasWindow ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : SDL_WINDOW_HIDDEN;
    state.window = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
        height, flags | SDL_WINDOW_OPENGL);
    if (state.window == nullptr) {
        ThrowVideoFailure("The window cannot be opened");
    }
    SDL_SetWindowMinimumSize(state.window, 180, 320);
    GraphicsDevice::Open(state.window, options.hasWindow ? RefreshesPerFrame(DisplayRate(state)) : 0);
    TellSize(state);
}

void Window::HandleEvents()
{
    WindowState& state = PerRun<WindowState>();
    if (state.window == nullptr) {
        return;
    }
    SDL_Event event;
    while (SDL_PollEvent(&event) != 0) {
        if (event.type == SDL_QUIT) {
            App::Quit();
        } else if (event.type == SDL_WINDOWEVENT) {
            HandleWindowEvent(state, event.window);
        }
        for (std::size_t i = state.listeners.size(); i-- > 0;) {
            bool isTaken = false;
            App::Guard([&] { isTaken = state.listeners[i](event); });
            if (isTaken) {
                break;
            }
        }
    }
}

void Window::Show()
{
    GraphicsDevice::Show();
}

bool Window::IsMinimised()
{
    const WindowState& state = PerRun<WindowState>();
    return state.window != nullptr && (SDL_GetWindowFlags(state.window) & SDL_WINDOW_MINIMIZED) != 0;
}

void Window::WaitForEvents()
{
    constexpr int LongestWait = 250; // milliseconds
    SDL_WaitEventTimeout(nullptr, LongestWait);
    HandleEvents();
}

double Window::FrameInterval()
{
    const WindowState& state = PerRun<WindowState>();
    const double rate = DisplayRate(state);
    return RefreshesPerFrame(rate) / rate;
}

void Window::AddListener(std::function<bool(const SDL_Event&)> listener)
{
    PerRun<WindowState>().listeners.push_back(std::move(listener));
}

Vector2 Window::ToScreen(float x, float y)
{
    // On dense displays the library counts the window in points of several pixels.
    const WindowState& state = PerRun<WindowState>();
    int points = 0;
    if (state.window != nullptr) {
        SDL_GetWindowSize(state.window, &points, nullptr);
    }
    const float density = points > 0 ? static_cast<float>(Screen::WindowWidth()) / static_cast<float>(points) : 1;
    return { x * density - static_cast<float>(Screen::BarWidth()), static_cast<float>(Screen::Height()) - y * density };
}

void Window::ShowMessage(const std::string& title, const std::string& text)
{
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title.c_str(), text.c_str(), nullptr);
}

void Window::Resize(int width, int height)
{
    const WindowState& state = PerRun<WindowState>();
    int nowWidth = 0, nowHeight = 0;
    if (state.window == nullptr) {
        return;
    }
    SDL_GL_GetDrawableSize(state.window, &nowWidth, &nowHeight);
    if (nowWidth != width || nowHeight != height) {
        SDL_SetWindowSize(state.window, width, height);
    }
}

void Window::SetIcon(Pixels icon)
{
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(
        icon.rgba.data(), icon.width, icon.height, 32, icon.width * 4, SDL_PIXELFORMAT_RGBA32);
    SDL_SetWindowIcon(PerRun<WindowState>().window, surface); // copies it
    SDL_FreeSurface(surface);
}

} // namespace engine
