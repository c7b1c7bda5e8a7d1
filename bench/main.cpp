#include "BenchApp.h"

#include <benchmark/benchmark.h>

// Speed of what runs in every frame. Use an optimised build:
//
//     tools/bench SpriteFrame
//
// A new benchmark is a new file beside this one.

int main(int count, char** arguments)
{
    benchmark::Initialize(&count, arguments);
    if (benchmark::ReportUnrecognizedArguments(count, arguments)) {
        return 1;
    }
    benchmark::RunSpecifiedBenchmarks();
    benchmark::Shutdown();
}
