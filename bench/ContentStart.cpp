#include "BenchApp.h"

#include "Game.h"
#include "engine/assets/Assets.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "showcase/ShowcaseTypes.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

Task<> OpenScene(std::string key)
{
    Task<Ref<Scene>> scene = Scenes::Load(key);
    co_await scene;
}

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
    vistoro::RegisterGameTypes();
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

/// The page that uses everything the engine offers, from its key to its last object.
void LoadShowcase(benchmark::State& state)
{
    vistoro::RegisterGameTypes();
    showcase::RegisterShowcaseTypes();
    for (auto _ : state) {
        state.PauseTiming();
        {
            BenchApp app;
            app->Step();
            state.ResumeTiming();
            Start(OpenScene("Showcase"));
            if (!app->StepUntil([] { return static_cast<bool>(Scenes::Find("Showcase")); })) {
                state.SkipWithError("the showcase did not load");
            }
            state.PauseTiming();
        }
        state.ResumeTiming();
    }
}
BENCHMARK(LoadShowcase)->Unit(benchmark::kMillisecond);

/// One more copy of a small template, as lists and pools make them.
void CopyTemplate(benchmark::State& state)
{
    vistoro::RegisterGameTypes();
    BenchApp app(false);
    const Ref<Template> source = Assets::LoadNow<Template>("Widgets/PrimaryButton");
    for (auto _ : state) {
        DestroyNow(Instantiate(source));
    }
}
BENCHMARK(CopyTemplate)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
