#include "GameApp.h"

#include "level/LevelManager.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

/// From nothing to the first picture of a new player, as fast as the frames
/// can follow each other. In play the splash screen's bar adds its steps: 50 frames.
void GameStart(benchmark::State& state)
{
    for (auto _ : state) {
        GameApp game(false);
        if (!game.StepUntil(
                [] { return vistoro::LevelManager::LoadType() == vistoro::LevelManager::ELoadType::Loaded; })) {
            state.SkipWithError("the first map did not open");
        }
    }
}
BENCHMARK(GameStart)->Unit(benchmark::kMillisecond);

} // namespace

} // namespace engine::bench
