#include "BenchApp.h"
#include "engine/async/MainThread.h"

#include "Game.h"
#include "engine/app/Log.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "modes/MainLevel.h"
#include "player/LevelPlayer.h"
#include "player/MapPicture.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cmath>

namespace engine::bench {

namespace {

using vistoro::LevelManager;

/// The game on fresh data, at home.
struct HomeApp {
    explicit HomeApp(bool draws)
    {
        Log::SetPrinting(false);
        AppOptions options = vistoro::GameOptions();
        options.dataFolder = std::filesystem::temp_directory_path() / "vistoro-bench-level";
        std::filesystem::remove_all(options.dataFolder);
        options.contentFolder = VISTORO_CONTENT_DIR;
        options.windowSize = { 720, 1280 };
        options.hasWindow = false;
        options.draws = draws;
        app = std::make_unique<App>(options);
        player::LevelPlayer(hand).GoHome();
    }
    ~HomeApp()
    {
        app.reset();
        Log::SetPrinting(true);
    }

    std::unique_ptr<App> app;
    player::Hand hand { [this] {
        OutsideWork::WaitForEnd(1);
        app->Step(player::Hand::FrameLength);
    } };
};

/// From the tap until the player can search. Without drawing, since the time that a graphics
/// device made of software takes says nothing about the game. Most modes are downloaded:
/// `build/play/contentserver build/play/network build/play/bench/engine_bench`.
void LevelOpen(benchmark::State& state, const char* level, const char* mode)
{
    using Time = std::chrono::duration<double, std::milli>;
    double longest = 0;
    for (auto _ : state) {
        state.PauseTiming();
        auto home = std::make_unique<HomeApp>(false);
        const player::LevelPlayer player(home->hand);
        try {
            player.Open(level, mode); // once before: the files are here then
        } catch (const Failure& failure) {
            state.SkipWithError(failure.what());
            return;
        }
        const auto shell = LevelManager::Instance()->ActiveLevelViewBase();
        player.GoHome();
        while (LevelManager::LoadType() != LevelManager::ELoadType::NoLoad) {
            home->hand.Wait(player::Hand::FrameLength);
        }
        state.ResumeTiming();
        shell->OpenLevel({}, {});
        while (LevelManager::LoadType() != LevelManager::ELoadType::Loaded) {
            OutsideWork::WaitForEnd(player::Hand::FrameLength);
            const auto start = std::chrono::steady_clock::now();
            home->app->Step(player::Hand::FrameLength);
            longest = std::max(longest, Time(std::chrono::steady_clock::now() - start).count());
        }
        state.PauseTiming();
        home.reset();
        state.ResumeTiming();
    }
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK_CAPTURE(LevelOpen, FindIt, "hawaii", "FindIt")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(LevelOpen, Match, "hawaii", "Match")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(LevelOpen, WhereIs, "hawaii", "WhereIs")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(LevelOpen, Coin, "hawaii", "Coin")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(LevelOpen, Challenge, "Balloon-1", "Challenge")->Unit(benchmark::kMillisecond)->Iterations(5);
BENCHMARK_CAPTURE(LevelOpen, Events, "today", "Events")->Unit(benchmark::kMillisecond)->Iterations(5);

/// A frame of a level with its screen, while the player moves over the picture.
void LevelFrame(benchmark::State& state, const char* level, const char* mode)
{
    HomeApp home(true);
    try {
        player::LevelPlayer(home.hand).Open(level, mode);
    } catch (const Failure& failure) {
        state.SkipWithError(failure.what());
        return;
    }
    float way = 0;
    for (auto _ : state) {
        way += 0.01f;
        player::MoveCamera({ 21 + 10 * std::sin(way), 35 + 15 * std::cos(way) }, 16);
        home.app->Step(player::Hand::FrameLength);
    }
}
BENCHMARK_CAPTURE(LevelFrame, FindIt, "hawaii", "FindIt")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Match, "hawaii", "Match")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, WhereIs, "hawaii", "WhereIs")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Coin, "hawaii", "Coin")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Challenge, "Balloon-1", "Challenge")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Events, "today", "Events")->Unit(benchmark::kMillisecond);

/// What the main thread does at a find until the record is on its way to the disk.
void LevelFind(benchmark::State& state)
{
    HomeApp home(false);
    player::LevelPlayer(home.hand).Open("hawaii", "FindIt");
    for (auto _ : state) {
        state.PauseTiming();
        vistoro::MapLevelBase& level = *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
        const auto items = level.ItemsInReach();
        home.hand.Wait(0.5);
        state.ResumeTiming();
        level.FindItem(items.back());
    }
}
BENCHMARK(LevelFind)->Unit(benchmark::kMillisecond)->Iterations(10);

} // namespace

} // namespace engine::bench
