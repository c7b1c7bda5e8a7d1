#include "BenchApp.h"

#include "engine/anim/Tween.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

/// One step of endless tweens that move, scale and turn objects.
void TweenFrame(benchmark::State& state)
{
    BenchApp app(false);
    for (int i = 0; i < state.range(0); ++i) {
        const Ref<Object> object = Object::Create("object");
        const Tween tween = i % 3 == 0 ? MoveLocal(object, { 9, 9 }, 1)
            : i % 3 == 1               ? ScaleTo(object, 2, 1)
                                       : RotateLocal(object, 90, 1);
        tween.SetLoops(-1, Loop::BackAndForth);
    }
    for ([[maybe_unused]] auto _ : state) {
        app->Step();
    }
}
BENCHMARK(TweenFrame)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// What a screen full of things pays for setting them all in motion.
void StartTweens(benchmark::State& state)
{
    BenchApp app(false);
    std::vector<Ref<Object>> objects;
    for (int i = 0; i < state.range(0); ++i) {
        objects.push_back(Object::Create("object"));
    }
    for ([[maybe_unused]] auto _ : state) {
        for (const Ref<Object>& object : objects) {
            MoveLocal(object, { 9, 9 }, 1).SetEase(Ease::OutBack);
        }
        state.PauseTiming();
        app->Step(2); // all end
        state.ResumeTiming();
    }
}
BENCHMARK(StartTweens)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Starting one and killing all of its target, with many others playing.
void TweenStart(benchmark::State& state)
{
    BenchApp app(false);
    const Ref<Object> object = Object::Create("object");
    for (int i = 0; i < 1000; ++i) {
        MoveLocal(Object::Create("other"), { 9, 9 }, 1).SetLoops(-1);
    }
    int count = 0;
    for ([[maybe_unused]] auto _ : state) {
        KillTweens(object);
        MoveLocal(object, { 9, 9 }, 1).SetEase(Ease::OutBack);
        if (++count % 100 == 0) {
            app->Step();
        }
    }
}
BENCHMARK(TweenStart)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
