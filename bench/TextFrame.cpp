#include "BenchApp.h"

#include "engine/render/Painter.h"
#include "engine/scene/SceneLoop.h"
#include "engine/text/FontChain.h"
#include "engine/text/Label.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InterfaceRenderer.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

enum Activity { AtRest, SameTexts, OneCounts, AllChange };

/// 300 labels: the work of a frame up to the moment when the drawing device has it.
void TextFrame(benchmark::State& state)
{
    BenchApp app;
    FontChain::Use(R"({ "files": { "Latin": "/usr/share/fonts/truetype/quicksand/Quicksand-Bold.ttf" },
                        "chains": { "regular": [ { "file": "Latin" } ] } })");
    const Ref<Object> canvas = Canvas::Create();
    std::vector<Ref<Label>> labels;
    for (int i = 0; i < 300; ++i) {
        labels.push_back(Object::Create("label", canvas)->AddComponent<Label>());
        RectTransform& rect = labels.back()->GetRectTransform();
        rect.SetSizeDelta({ 400, 100 });
        rect.SetAnchoredPosition({ 200.0f * static_cast<float>(i % 5 - 2), 30.0f * static_cast<float>(i / 5 - 30) });
        labels.back()->SetText("Search the harbour " + std::to_string(i));
    }
    int count = 100000;
    for ([[maybe_unused]] auto _ : state) {
        ++count;
        switch (state.range(0)) {
        case SameTexts:
            for (const Ref<Label>& label : labels) {
                label->SetText(label->Text());
            }
            break;
        case OneCounts:
            labels.front()->SetText(std::to_string(count));
            break;
        case AllChange:
            for (const Ref<Label>& label : labels) {
                label->SetText("Search the harbour " + std::to_string(count));
            }
            break;
        default:
            break;
        }
        SceneLoop::RunLateUpdates();
        Painter::Begin();
        InterfaceRenderer::Draw();
        benchmark::ClobberMemory();
    }
    constexpr const char* Names[] = { "at rest", "same texts set", "one counts", "all change" };
    state.SetLabel(Names[state.range(0)]);
}
BENCHMARK(TextFrame)->DenseRange(AtRest, AllChange)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
