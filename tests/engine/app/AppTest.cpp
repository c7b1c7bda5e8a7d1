#include "engine/app/App.h"
#include "engine/async/MainThread.h"
#include "support/TestApp.h"

#include <SDL_events.h>
#include <SDL_video.h>

#include <atomic>
#include <thread>

namespace engine {
namespace {

using Notices = std::vector<std::string>;

class AppNoticesTest : public test::AppTest {
protected:
    AppNoticesTest() { Listen(); }
    void Listen()
    {
        App::OnFocus([this](bool hasFocus) { notices.emplace_back(hasFocus ? "focus gained" : "focus lost"); });
        App::OnPause([this](bool isPaused) { notices.emplace_back(isPaused ? "paused" : "resumed"); });
        App::OnQuit([this] { notices.emplace_back("quit"); });
    }
    Notices notices;
};

TEST_F(AppNoticesTest, FocusAndPauseComeAsPairs)
{
    app->SetFocus(false);
    app->SetFocus(false);
    app->SetFocus(true);
    EXPECT_EQ(notices, (Notices { "focus lost", "paused", "resumed", "focus gained" }));
}

TEST_F(AppNoticesTest, AfterTheQuitNoticeNothingOfTheGameRuns)
{
    App::Quit();
    EXPECT_EQ(notices, Notices());
    app->Run(); // ends by itself
    EXPECT_EQ(notices, Notices { "quit" });
    app->SetFocus(false);
    Step(3);
    EXPECT_EQ(notices, Notices { "quit" });
}

TEST_F(AppNoticesTest, TheEndWaitsForTheJobsOfOtherThreads)
{
    const auto isDone = std::make_shared<std::atomic<bool>>(false);
    ThreadPool::Run([isDone] {
        std::this_thread::sleep_for(std::chrono::milliseconds(200));
        *isDone = true;
    });
    app.reset();
    EXPECT_TRUE(*isDone);
}

TEST_F(AppNoticesTest, TheWindowTellsOfFocusSizeAndItsEnd)
{
    Draw({ 300, 600 });
    Listen();
    const auto send = [this](Uint32 type, Uint8 kind) {
        SDL_Event event {};
        event.type = type;
        event.window.event = kind;
        SDL_PushEvent(&event);
        Step();
    };
    send(SDL_WINDOWEVENT, SDL_WINDOWEVENT_MINIMIZED);
    send(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_LOST);
    EXPECT_EQ(notices, (Notices { "focus lost", "paused" }));
    EXPECT_TRUE(SDL_IsScreenSaverEnabled());
    send(SDL_WINDOWEVENT, SDL_WINDOWEVENT_FOCUS_GAINED);
    EXPECT_FALSE(SDL_IsScreenSaverEnabled());
    notices.clear();
    send(SDL_QUIT, 0);
    EXPECT_EQ(notices, Notices { "quit" });
}

} // namespace
} // namespace engine
