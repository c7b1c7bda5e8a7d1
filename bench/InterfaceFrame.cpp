#include "BenchApp.h"

#include "engine/render/Painter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/RectMask.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

enum Activity { AtRest, OneMoves, AllScroll, TreeChanges };

/// A long list in a window, 1000 images in all: the work of a frame up to the moment
/// when the drawing device has it.
void InterfaceFrame(benchmark::State& state)
{
    BenchApp app;
    const Ref<Object> canvas = Canvas::Create(), window = Object::Create("window", canvas),
                      content = Object::Create("content", window);
    window->AddComponent<RectMask>();
    RectTransform::Of(window)->SetSizeDelta({ 1000, 1600 });
    Ref<RectTransform> last;
    for (int i = 0; i < 200; ++i) {
        const Ref<Object> cell = Object::Create("cell", content);
        RectTransform::Of(cell)->SetAnchoredPosition({ 0, -100.0f * static_cast<float>(i) });
        for (int k = 0; k < 5; ++k) {
            last = RectTransform::Of(Object::Create("image", cell));
            last->GetObject().AddComponent<Image>();
            last->SetAnchoredPosition({ 110.0f * static_cast<float>(k), 0 });
        }
    }
    float place = 0;
    for ([[maybe_unused]] auto _ : state) {
        place = place > 1000 ? 0 : place + 1;
        switch (state.range(0)) {
        case OneMoves:
            last->SetAnchoredPosition({ place, 0 });
            break;
        case AllScroll:
            RectTransform::Of(content)->SetAnchoredPosition({ 0, place });
            break;
        case TreeChanges:
            canvas->SetActive(false);
            canvas->SetActive(true);
            break;
        default:
            break;
        }
        Painter::Begin();
        InterfaceRenderer::Draw();
        benchmark::ClobberMemory();
    }
    constexpr const char* Names[] = { "at rest", "one moves", "all scroll", "tree changes" };
    state.SetLabel(Names[state.range(0)]);
}
BENCHMARK(InterfaceFrame)->DenseRange(AtRest, TreeChanges)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
