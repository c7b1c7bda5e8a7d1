#include "GameApp.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/ViewMgr.h"
#include "engine/render/Texture.h"
#include "home/finished/PassLevelRewardView.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "modes/OpenLevel.h"
#include "player/MapPicture.h"
#include "services/Analytics.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace engine::bench {

namespace {

using vistoro::LevelManager;

/// The game on fresh data, at home. It has opened no level yet.
std::unique_ptr<GameApp> HomeApp(bool draws)
{
    auto game = std::make_unique<GameApp>(draws, std::vector<GameApp::File> { GameApp::OldPlayer() });
    player::LevelPlayer(game->hand).GoHome();
    return game;
}

/// From the tap until the player can search. Returns the longest frame.
double Open(GameApp& home, const player::LevelPlayer::Entrance& level)
{
    const double start = ThreadTime();
    vistoro::OpenLevelNow(level);
    home.longestFrame = ThreadTime() - start; // the tap belongs to a frame, too
    while (LevelManager::LoadType() != LevelManager::ELoadType::Loaded) {
        home.Step();
    }
    return home.longestFrame;
}

/// Opens the first level of a session, and the same once more. Without drawing, since the time that a
/// graphics device made of software takes says nothing about the game.
void LevelOpen(benchmark::State& state, const char* map, const char* mode)
{
    double first = 1e9, next = 1e9; // of the best run: others are busy, too
    for (auto _ : state) {
        state.PauseTiming();
        auto home = HomeApp(false);
        const player::LevelPlayer player(home->hand);
        try {
            const auto level = player.Prepare(map, mode);
            state.ResumeTiming();
            first = std::min(first, Open(*home, level));
            state.PauseTiming();
            next = std::min(next, Open(*home, player.Prepare(map, mode)));
        } catch (const Failure& failure) {
            state.SkipWithError(failure.what());
            return;
        }
        home.reset();
        state.ResumeTiming();
    }
    state.counters["longest frame, ms"] = first;
    state.counters["longest frame the next time, ms"] = next;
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
    const auto home = HomeApp(true);
    try {
        player::LevelPlayer(home->hand).Open(level, mode);
    } catch (const Failure& failure) {
        state.SkipWithError(failure.what());
        return;
    }
    home->hand.Wait(2); // what home has shown leaves
    float way = 0;
    std::int64_t most = 0;
    for (auto _ : state) {
        way += 0.01f;
        const Vector3 place { 21 + 10 * std::sin(way), 35 + 15 * std::cos(way), 0 };
        player::MoveCamera(vistoro::GameTouchManager::Instance()->JudgeWhetherCameraIsOut(place, 16).XY(), 16);
        home->Step();
        most = std::max(most, Texture::DeviceBytes());
    }
    state.counters["textures, MB"] = static_cast<double>(most) / 1e6;
}
BENCHMARK_CAPTURE(LevelFrame, FindIt, "hawaii", "FindIt")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Match, "hawaii", "Match")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, WhereIs, "hawaii", "WhereIs")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Coin, "hawaii", "Coin")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Challenge, "Balloon-1", "Challenge")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(LevelFrame, Events, "today", "Events")->Unit(benchmark::kMillisecond);

/// A frame while ten finds fly to the bar at once, which is more than two quick thumbs can do.
void LevelFlights(benchmark::State& state, const char* mode)
{
    const auto home = HomeApp(true);
    player::LevelPlayer(home->hand).Open("hawaii", mode);
    home->hand.Wait(2);
    vistoro::MapLevelBase& level = *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
    for (int i = 0; i < 10; ++i) {
        level.FindItem(level.ItemsInReach().back());
    }
    home->longestFrame = 0;
    for (auto _ : state) {
        const double start = ThreadTime();
        home->Step();
        state.SetIterationTime((ThreadTime() - start) / 1000);
    }
    state.counters["longest frame, ms"] = home->longestFrame;
}
constexpr int FlightFrames = 60;
BENCHMARK_CAPTURE(LevelFlights, FindIt, "FindIt")
    ->UseManualTime()
    ->Unit(benchmark::kMillisecond)
    ->Iterations(FlightFrames);
BENCHMARK_CAPTURE(LevelFlights, Coin, "Coin")->UseManualTime()->Unit(benchmark::kMillisecond)->Iterations(FlightFrames);

/// What a frame costs the main thread while so many things happen in it that analytics are told of. Players
/// find a thing a second at best: one event in every frame is far more than any level has.
void LevelFrameTold(benchmark::State& state)
{
    const auto home = HomeApp(false);
    player::LevelPlayer(home->hand).Open("hawaii", "FindIt");
    home->hand.Wait(5); // all channels are ready
    const vistoro::LevelPlace place = LevelManager::Instance()->CurrentPlace();
    for (auto _ : state) {
        const double start = ThreadTime();
        for (int i = 0; i < state.range(0); ++i) {
            vistoro::Analytics::TreasureFind(place, "shell", { 12.5f, 40.25f });
        }
        home->Step();
        state.SetIterationTime((ThreadTime() - start) / 1000);
    }
}
BENCHMARK(LevelFrameTold)->Arg(0)->Arg(1)->Arg(10)->UseManualTime()->Unit(benchmark::kMicrosecond);

/// What the main thread does at a find until the record is on its way to the disk.
void LevelFind(benchmark::State& state)
{
    const auto home = HomeApp(false);
    player::LevelPlayer(home->hand).Open("hawaii", "FindIt");
    for (auto _ : state) {
        state.PauseTiming();
        vistoro::MapLevelBase& level = *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
        const auto items = level.ItemsInReach();
        home->hand.Wait(0.5);
        state.ResumeTiming();
        level.FindItem(items.back());
    }
}
BENCHMARK(LevelFind)->Unit(benchmark::kMillisecond)->Iterations(10);

/// A whole map by hand until its reward, with the large picture of the map, which is downloaded.
/// The longest frame is the one in which the level's pictures go: without a graphics device they lie in memory.
void LevelPass(benchmark::State& state)
{
    double longest = 1e9;
    for (auto _ : state) {
        const auto home = HomeApp(false);
        player::LevelPlayer player(home->hand);
        player.Open("hawaii", "FindIt");
        const auto picture = vistoro::ResourceSubstitutionManager::Instance().GetMapPictureAsset("hawaii");
        picture->TryDownLoadAssets();
        if (!home->StepUntil([&] { return picture->IsAvailable(); })) {
            state.SkipWithError("the picture can't be had");
            return;
        }
        home->longestFrame = 0;
        player.FindAll();
        const auto isRewarded = [] { return vistoro::ViewMgr::Instance()->IsViewShow<vistoro::PassLevelRewardView>(); };
        if (!home->StepUntil(isRewarded)) {
            state.SkipWithError("no reward has come");
            return;
        }
        home->hand.Wait(2);
        longest = std::min(longest, home->longestFrame);
    }
    state.counters["longest frame, ms"] = longest;
}
BENCHMARK(LevelPass)->Unit(benchmark::kSecond)->Iterations(1);

} // namespace

} // namespace engine::bench
