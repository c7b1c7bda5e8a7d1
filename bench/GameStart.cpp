#include "BenchApp.h"

#include "Game.h"
#include "core/ViewMgr.h"
#include "engine/app/Log.h"
#include "home/BackgroundView.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

/// From nothing to the home screen, as fast as the frames
/// can follow each other. In play the splash screen's bar adds its steps: 50 frames.
void GameStart(benchmark::State& state)
{
    AppOptions options = vistoro::GameOptions();
    options.dataFolder = std::filesystem::temp_directory_path() / "vistoro-bench-start";
    options.contentFolder = VISTORO_CONTENT_DIR;
    options.hasWindow = false;
    Log::SetPrinting(false);
    for (auto _ : state) {
        App app(options);
        const auto isHome = [] {
            return vistoro::ViewMgr::InstanceExists()
                && vistoro::ViewMgr::Instance()->IsViewShow<vistoro::BackgroundView>();
        };
        if (!app.StepUntil(isHome)) {
            state.SkipWithError("the home screen did not show");
        }
    }
    Log::SetPrinting(true);
    std::filesystem::remove_all(options.dataFolder);
}
BENCHMARK(GameStart)->Unit(benchmark::kMillisecond);

} // namespace

} // namespace engine::bench
