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

#include <chrono>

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

/// A finger throws the list of all maps from its top to its end.
void ScrollMaps(benchmark::State& state)
{
    using Time = std::chrono::duration<double, std::milli>;
    Log::SetPrinting(false);
    AppOptions options = vistoro::GameOptions();
    options.dataFolder = std::filesystem::temp_directory_path() / "vistoro-bench-maps";
    std::filesystem::remove_all(options.dataFolder);
    Files::Write(options.dataFolder + "/NativeData/new_release.json", ManyMaps());
    Files::Write(options.dataFolder + "/PlayerData/Data.json", "{}"); // an old player, who starts at home
    options.contentFolder = VISTORO_CONTENT_DIR;
    options.windowSize = { 720, 1280 };
    options.hasWindow = false;
    App app(options);
    app.StepUntil([] {
        return vistoro::ViewMgr::InstanceExists() && vistoro::ViewMgr::Instance()->IsViewShow<vistoro::BackgroundView>();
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
    double longest = 0;
    for (auto _ : state) {
        const float next = list->ScrollDistance() + 150;
        list->SetScrollDistance(next < list->LongestScrollDistance() ? next : 0);
        const auto start = std::chrono::steady_clock::now();
        app.Step();
        longest = std::max(longest, Time(std::chrono::steady_clock::now() - start).count());
    }
    state.counters["longest frame, ms"] = longest;
    Log::SetPrinting(true);
}
BENCHMARK(ScrollMaps)->Unit(benchmark::kMillisecond)->Iterations(1000);

} // namespace

} // namespace engine::bench
