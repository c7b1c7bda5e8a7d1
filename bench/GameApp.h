#pragma once

#include "BenchApp.h"

#include "Game.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/storage/Files.h"
#include "player/LevelPlayer.h"
#include "sdk/outside/LocalConsentAgent.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <functional>

namespace engine::bench {

/// Milliseconds that the processor has worked for this thread: a busy machine doesn't lengthen them.
inline double ThreadTime()
{
    timespec time {};
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

/// The game on fresh data or on what an earlier run left, stepped by a player's hand. Loads run
/// beside the frames as they do in play.
class GameApp {
public:
    struct File {
        std::string path, text; ///< in the data folder
    };
    static File OldPlayer() { return { "PlayerData/Data.json", "{}" }; } ///< who starts at home

    explicit GameApp(bool draws, const std::vector<File>& files = {})
    {
        Log::SetPrinting(false);
        AppOptions options = vistoro::GameOptions();
        options.dataFolder = OwnFolder("vistoro-bench-game");
        std::filesystem::remove_all(options.dataFolder);
        for (const File& file : files) {
            Files::Write(options.dataFolder + "/" + file.path, file.text);
        }
        options.contentFolder = VISTORO_CONTENT_DIR;
        options.windowSize = { 720, 1280 };
        options.hasWindow = false;
        options.draws = draws;
        options.beforeFirstScene = [before = options.beforeFirstScene] {
            Talvo::LocalConsentAgent::Instance().record.isRequired = false; // nobody is here to answer
            if (before) {
                before();
            }
        };
        app = std::make_unique<App>(options);
    }
    ~GameApp()
    {
        const std::string folder = app->Options().dataFolder;
        app.reset();
        std::filesystem::remove_all(folder);
        Log::SetPrinting(true);
    }
    GameApp(const GameApp&) = delete;
    GameApp& operator=(const GameApp&) = delete;

    void Step()
    {
        OutsideWork::WaitForEnd(player::Hand::FrameLength);
        const double start = ThreadTime();
        app->Step(player::Hand::FrameLength);
        longestFrame = std::max(longestFrame, ThreadTime() - start);
    }
    /// False when it takes longer than a minute of the game.
    bool StepUntil(const std::function<bool()>& condition)
    {
        for (int i = 0; i < 3600 && !condition(); ++i) {
            Step();
        }
        return condition();
    }

    std::unique_ptr<App> app;
    double longestFrame = 0; ///< milliseconds of this thread's work
    player::Hand hand { [this] { Step(); } };
};

} // namespace engine::bench
