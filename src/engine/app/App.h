#pragma once

#include "engine/types/Vector.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace engine {

struct AppOptions {
    std::string title = "Game"; ///< names the window and the user's data folder
    std::string version = "1.0.0";
    std::string icon; ///< address of the window's picture in taskbars; empty: none
    std::string dataFolder; ///< empty: the user's own data folder for this program
    std::string contentFolder; ///< empty: "content" beside the program
    std::string firstScene; ///< catalogue key; empty: an empty scene
    Vector2 windowSize { 540, 960 }; ///< a window only takes its shape, and is as large as the display allows
    Color background { 0, 0, 0, 1 }; ///< where nothing is drawn, and beside the game in a wide window
    bool hasWindow = true; ///< false: drawn off screen, stepped by hand, silent
    bool draws = true; ///< false: everything but drawing; for tests without pictures
    bool drawsEachFrame = true; ///< false: only when `Draw` is called
    std::function<void()> beforeFirstScene; ///< in the first frame
    std::function<void()> afterFirstScene; ///< right after its objects have become active
};

/// The running program: it makes the engine's modules, steps them frame by frame
/// and ends them. One at a time; tests make a fresh one each.
class App {
public:
    explicit App(AppOptions options);
    ~App();
    App(const App&) = delete;
    App& operator=(const App&) = delete;

    static App& Current(); ///< `InvalidOperation` when none runs
    static bool IsRunning();

    /// Plays in real time until the window closes or `Quit` is called.
    void Run();
    /// One frame of this length, by hand.
    void Step(double seconds = 1.0 / 60);
    /// Steps until the condition holds; false when it does not within the limit.
    bool StepUntil(const std::function<bool()>& condition, double limitSeconds = 20);

    /// Runs the quit callbacks once, after the current frame; no game code runs after them.
    static void Quit();
    static bool IsQuitting();

    const AppOptions& Options() const;
    void Draw(); ///< the frame as it stands; each step does so by itself unless the options say otherwise

    /// Notices: focus lost then paused; resumed then focus gained; before the end.
    static void OnFocus(std::function<void(bool hasFocus)> notice);
    static void OnPause(std::function<void(bool isPaused)> notice);
    static void OnQuit(std::function<void()> notice);
    void SetFocus(bool hasFocus); ///< what the window does; tests may call it

    /// Runs a piece of game code; a failure that leaves it is logged with its text.
    /// Every engine callback goes through here. False when it failed.
    static bool Guard(const std::function<void()>& code);

private:
    template <class T> friend T& PerRun();
    struct Slot {
        virtual ~Slot() = default;
    };
    template <class T> struct SlotOf : Slot {
        T value;
    };
    static int NextSlot();
    static Slot* SlotAt(int index); ///< null before the first use
    static Slot* KeepSlot(int index, Slot* made);

    void End(); ///< ends the modules

    struct Inner;
    std::unique_ptr<Inner> inner;
};

/// The one `T` of the running app: made on first use, destroyed with the app, the
/// latest first. Modules keep their state here, so a new app starts clean.
/// Main thread, unless it was made before other threads ask.
template <class T> T& PerRun()
{
    static const int index = App::NextSlot();
    App::Slot* slot = App::SlotAt(index);
    if (slot == nullptr) {
        slot = App::KeepSlot(index, new App::SlotOf<T>());
    }
    return static_cast<App::SlotOf<T>*>(slot)->value;
}

} // namespace engine
