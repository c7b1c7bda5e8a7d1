#include "BenchApp.h"
#include "engine/async/MainThread.h"

#include "Game.h"
#include "engine/app/Log.h"
#include "level/LevelManager.h"
#include "level/MainLevel.h"
#include "level/MapLevelBase.h"
#include "player/LevelPlayer.h"
#include "player/MapPicture.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cmath>

namespace engine::bench {

namespace {

using vistoro::LevelManager;

constexpr const char* Map = "hawaii";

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

/// From the tap on a map's card until the player can search. Without drawing, since the time
/// that a graphics device made of software takes says nothing about the game.
void LevelOpen(benchmark::State& state)
{
    using Time = std::chrono::duration<double, std::milli>;
    double longest = 0;
    for (auto _ : state) {
        state.PauseTiming();
        auto home = std::make_unique<HomeApp>(false);
        const auto level = vistoro::MainLevel::GetMainLevel(Map, vistoro::EMainType::Free);
        state.ResumeTiming();
        level->findit->OpenLevel({}, {});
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
BENCHMARK(LevelOpen)->Unit(benchmark::kMillisecond)->Iterations(5);

/// A frame of a level with its screen, while the player moves over the picture. Most modes are
/// downloaded: `build/play/contentserver build/play/network build/play/bench/engine_bench`.
void LevelFrame(benchmark::State& state, const char* mode)
{
    HomeApp home(true);
    try {
        player::LevelPlayer(home.hand).Open(Map, mode);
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
BENCHMARK_CAPTURE(LevelFrame, FindIt, "FindIt")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Match, "Match")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, WhereIs, "WhereIs")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Coin, "Coin")->Unit(benchmark::kMillisecond);

/// What the main thread does at a find until the record is on its way to the disk.
void LevelFind(benchmark::State& state)
{
    HomeApp home(false);
    player::LevelPlayer(home.hand).Open(Map, "FindIt");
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
