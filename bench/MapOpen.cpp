#include "BenchApp.h"

#include "Game.h"
#include "engine/app/Log.h"
#include "player/MapPicture.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace engine::bench {

namespace {

AppOptions PictureOptions(bool draws)
{
    AppOptions options = vistoro::GameOptions();
    options.dataFolder = std::filesystem::temp_directory_path() / "vistoro-bench-map";
    options.contentFolder = VISTORO_CONTENT_DIR;
    options.windowSize = { 720, 1280 };
    options.hasWindow = false;
    options.draws = draws;
    options.firstScene.clear();
    return options;
}

/// From the files of a map to its whole picture, ready to be drawn. Without drawing, since
/// the time that a graphics device made of software takes says nothing about the game.
void MapOpen(benchmark::State& state)
{
    Log::SetPrinting(false);
    for (auto _ : state) {
        state.PauseTiming();
        {
            App app(PictureOptions(false));
            app.Step();
            state.ResumeTiming();
            player::OpenMapPicture(app, "hawaii");
            app.Step();
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
    Log::SetPrinting(true);
}
BENCHMARK(MapOpen)->Unit(benchmark::kMillisecond);

/// A frame while the player moves over the picture at the usual distance.
void MapFrame(benchmark::State& state)
{
    Log::SetPrinting(false);
    App app(PictureOptions(true));
    app.Step();
    player::OpenMapPicture(app, "hawaii");
    float way = 0;
    for (auto _ : state) {
        way += 0.01f;
        player::MoveCamera({ 21 + 10 * std::sin(way), 35 + 15 * std::cos(way) }, 16);
        app.Step();
    }
    Log::SetPrinting(true);
}
BENCHMARK(MapFrame)->Unit(benchmark::kMillisecond);

} // namespace

} // namespace engine::bench
