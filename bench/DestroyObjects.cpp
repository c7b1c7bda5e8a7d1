#include "BenchApp.h"

#include "engine/render/SpriteRenderer.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

/// A crowded scene that is cleared one by one, up to the end of the frame.
void DestroyObjects(benchmark::State& state)
{
    BenchApp app(false);
    const Ref<Object> parent = Object::Create("parent");
    std::vector<Ref<Object>> objects;
    for ([[maybe_unused]] auto _ : state) {
        state.PauseTiming();
        for (int i = 0; i < state.range(0); ++i) {
            objects.push_back(Object::Create("object", parent));
            objects.back()->AddComponent<SpriteRenderer>();
        }
        app->Step();
        state.ResumeTiming();
        for (const Ref<Object>& object : objects) {
            Destroy(object);
        }
        app->Step();
        objects.clear();
    }
}
BENCHMARK(DestroyObjects)->Arg(1000)->Arg(4000)->Unit(benchmark::kMillisecond);

} // namespace

} // namespace engine::bench
