#include "BenchApp.h"

#include "engine/app/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

/// From nothing to the first asset: what every start waits for.
void OpenCatalogue(benchmark::State& state)
{
    for (auto _ : state) {
        state.PauseTiming();
        {
            BenchApp app(false);
            state.ResumeTiming();
            benchmark::DoNotOptimize(Assets::PackagedText("theme"));
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(OpenCatalogue)->Unit(benchmark::kMillisecond);

/// The first button on the screen, its atlas included.
void FirstButton(benchmark::State& state)
{
    RegisterEngineTypes();
    for (auto _ : state) {
        state.PauseTiming();
        {
            BenchApp app;
            state.ResumeTiming();
            benchmark::DoNotOptimize(Instantiate(Assets::LoadNow<Template>("Widgets/PrimaryButton")));
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(FirstButton)->Unit(benchmark::kMillisecond);

/// One more copy of a small template, as lists and pools make them.
void CopyTemplate(benchmark::State& state)
{
    RegisterEngineTypes();
    BenchApp app(false);
    const Ref<Template> source = Assets::LoadNow<Template>("Widgets/PrimaryButton");
    for (auto _ : state) {
        DestroyNow(Instantiate(source));
    }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
