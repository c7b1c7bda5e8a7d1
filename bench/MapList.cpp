#include "BenchApp.h"

#include "Game.h"
#include "core/ViewMgr.h"
#include "engine/app/Log.h"
#include "engine/json/Json.h"
#include "engine/storage/Files.h"
#include "engine/ui/RecyclingList.h"
#include "home/BackgroundView.h"
#include "home/maps/MapListView.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <ctime>

namespace engine::bench {

namespace {

constexpr int Maps = 2000;

/// The level list as it comes over the network.
std::string ManyMaps()
{
    Json maps = Json::Array();
    for (int i = 0; i < Maps; ++i) {
        Json map = Json::Object();
        map.Set("map_id", "map" + std::to_string(i));
        maps.Append(std::move(map));
    }
    Json list = Json::Object(), data = Json::Object();
    list.Set("new_level_datas", std::move(maps));
    data.Set("normalData", list.Print());
    return data.Print();
}

/// A finger throws the list of all maps from its top to its end. Without drawing, since the time
/// that a graphics device made of software takes says nothing about the game.
void ScrollMaps(benchmark::State& state)
{
    Log::SetPrinting(false);
    AppOptions options = vistoro::GameOptions();
    options.dataFolder = OwnFolder("vistoro-bench-maps");
    std::filesystem::remove_all(options.dataFolder);
    Files::Write(options.dataFolder + "/NativeData/new_release.json", ManyMaps());
    Files::Write(options.dataFolder + "/PlayerData/Data.json", "{}"); // an old player, who starts at home
    options.contentFolder = VISTORO_CONTENT_DIR;
    options.windowSize = { 720, 1280 };
    options.hasWindow = false;
    options.draws = false;
    App app(options);
    app.StepUntil([] {
        return vistoro::ViewMgr::InstanceExists()
            && vistoro::ViewMgr::Instance()->IsViewShow<vistoro::BackgroundView>();
    });
    for (int i = 0; i < 120; ++i) {
        app.Step();
    }
    const auto home = vistoro::ViewMgr::Instance()->GetView<vistoro::BackgroundView>();
    Ref<RecyclingList> list;
    for (const auto& maps : home->GetObject().FindComponents<vistoro::MapListView>()) {
        const auto each = maps->GetComponent<RecyclingList>();
        list = !list || each->LongestScrollDistance() > list->LongestScrollDistance() ? each : list;
    }
    if (list->LongestScrollDistance() < Maps / 4 * vistoro::MapListView::ViewCellHeight) {
        state.SkipWithError("the list is not that long");
    }
    double longest = 0;
    for (auto _ : state) {
        const float next = list->ScrollDistance() + 150;
        list->SetScrollDistance(next < list->LongestScrollDistance() ? next : 0);
        const std::clock_t start = std::clock(); // of the processor: others may be busy, too
        app.Step();
        longest = std::max(longest, 1000.0 * static_cast<double>(std::clock() - start) / CLOCKS_PER_SEC);
    }
    state.counters["longest frame, ms"] = longest;
    Log::SetPrinting(true);
}
BENCHMARK(ScrollMaps)->Unit(benchmark::kMillisecond)->Iterations(1000);

} // namespace

} // namespace engine::bench
