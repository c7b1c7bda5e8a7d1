#include "GameApp.h"

#include "core/ViewMgr.h"
#include "engine/json/Json.h"
#include "engine/render/Painter.h"
#include "engine/ui/RecyclingList.h"
#include "home/BackgroundView.h"
#include "home/favorites/FavoritesFolderMainUIView.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

using vistoro::ViewMgr;

bool IsHome()
{
    return ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<vistoro::BackgroundView>();
}

std::string MapName(int number)
{
    return "map" + std::to_string(number);
}

/// The list of free maps as it comes over the network.
GameApp::File ManyMaps(int count)
{
    Json maps = Json::Array();
    for (int i = 0; i < count; ++i) {
        Json map = Json::Object(), file = Json::Object();
        map.Set("map_id", MapName(i));
        file.Set("name", "file");
        file.Set("a_g", "7");
        for (const char* part : { "base_map", "base_scene", "findit_adapter", "findit_treasure_pos" }) {
            map.Set(part, file);
        }
        maps.Append(std::move(map));
    }
    Json list = Json::Object(), data = Json::Object();
    list.Set("new_level_datas", std::move(maps));
    data.Set("normalData", list.Print());
    return { "NativeData/new_release.json", data.Print() };
}

/// A second of the home screen that nobody touches: the processor time of all threads, the
/// graphics driver's too, is what the battery pays. The player has passed a map, as nearly all have.
void HomeAtRest(benchmark::State& state)
{
    constexpr const char* Player = R"({ "PlayerMapInfos": { "hawaii": { "mainPass": 1, "matchPass": 1 } } })";
    GameApp game(true, { { "PlayerData/Data.json", Player } });
    player::LevelPlayer(game.hand).GoHome();
    ViewMgr::Instance()->GetView<vistoro::BackgroundView>()->ShowFragmentView(
        static_cast<vistoro::EToggleViewType>(state.range(0)));
    game.hand.Wait(15);
    const int before = Painter::DrawnFrames();
    for (auto _ : state) {
        game.hand.Wait(1);
    }
    state.counters["frames drawn a second"] =
        benchmark::Counter(Painter::DrawnFrames() - before, benchmark::Counter::kAvgIterations);
}
BENCHMARK(HomeAtRest)
    ->Unit(benchmark::kMillisecond)
    ->MeasureProcessCPUTime()
    ->ArgName("tab")
    ->DenseRange(0, 4)
    ->Iterations(10);

/// From the start to three seconds at home, with this many maps on the list.
void HomeStart(benchmark::State& state)
{
    const std::vector<GameApp::File> files { GameApp::OldPlayer(), ManyMaps(static_cast<int>(state.range(0))) };
    double splash = 1e9, home = 1e9; // the best run: others are busy, too
    for (auto _ : state) {
        GameApp game(false, files);
        if (!game.StepUntil(&IsHome)) {
            state.SkipWithError("the home screen did not show");
            return;
        }
        splash = std::min(splash, std::exchange(game.longestFrame, 0));
        game.hand.Wait(3);
        home = std::min(home, game.longestFrame);
    }
    state.counters["longest frame until home, ms"] = splash;
    state.counters["longest frame at home, ms"] = home;
}
BENCHMARK(HomeStart)->Unit(benchmark::kMillisecond)->Arg(10)->Arg(2000)->Iterations(5);

/// The album of a player who has finished everything: opened, then thrown to its end.
void Album(benchmark::State& state)
{
    constexpr int Pictures = 1500;
    Json maps = Json::Object(), player = Json::Object(), passed = Json::Object();
    passed.Set("mainPass", 1);
    for (int i = 0; i < Pictures; ++i) {
        maps.Set(MapName(i), passed);
    }
    player.Set("PlayerMapInfos", std::move(maps));
    GameApp game(false, { { "PlayerData/Data.json", player.Print() }, ManyMaps(Pictures) });
    game.StepUntil(&IsHome);
    game.hand.Wait(5);
    double opening = 1e9, scrolling = 1e9;
    for (auto _ : state) {
        game.longestFrame = 0;
        ViewMgr::Instance()->ShowView<vistoro::FavoritesFolderMainUIView>();
        game.hand.Wait(0.5);
        opening = std::min(opening, std::exchange(game.longestFrame, 0));
        const auto album = ViewMgr::Instance()->GetView<vistoro::FavoritesFolderMainUIView>();
        const auto list = album->GetObject().FindComponent<ScrollView>();
        const double start = ThreadTime();
        constexpr int Frames = 100;
        for (int i = 0; i < Frames; ++i) {
            list->SetVerticalPosition(1 - static_cast<float>(i) / 1000);
            game.Step();
        }
        scrolling = std::min(scrolling, (ThreadTime() - start) / Frames);
        album->CloseSelf();
        game.hand.Wait(0.5);
    }
    state.counters["longest frame while it opens, ms"] = opening;
    state.counters["frame while it scrolls, ms"] = scrolling;
}
BENCHMARK(Album)->Unit(benchmark::kMillisecond)->Iterations(5);

} // namespace

} // namespace engine::bench
