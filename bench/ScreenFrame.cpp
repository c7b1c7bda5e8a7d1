#include "BenchApp.h"

#include "engine/json/Json.h"
#include "engine/render/Painter.h"
#include "engine/scene/Template.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/ScrollView.h"

#include <benchmark/benchmark.h>

namespace engine::bench {

namespace {

/// A screen of 50 cards in a grid that scrolls: 300 graphics, with rows, buttons and
/// texts as a real list has them.
Ref<ScrollView> MakeScreen()
{
    const auto make = [](const char* data, const Ref<Object>& parent) {
        return Instantiate(KeepAsset(std::make_unique<Template>(Json::Parse(data))), parent);
    };
    const Ref<Object> list = make(R"({ "name": "List", "rect": { "anchor": "stretch" }, "components": [
        { "type": "Image" }, { "type": "ScrollView", "content": "Content" }], "children": [
        { "name": "Content", "rect": { "anchor": "top-stretch", "pivot": [0.5, 1] }, "components": [
          { "type": "GridLayout", "cellSize": [200, 210], "spacing": [10, 10], "align": "Top" },
          { "type": "SizeFitter", "height": true }] }] })",
        Canvas::Create());
    const Ref<ScrollView> scroll = list->GetComponent<ScrollView>();
    for (int i = 0; i < 50; ++i) {
        make(R"({ "name": "Card", "components": [{ "type": "Image" }, { "type": "Button", "pressScale": 0.95 }],
            "children": [
            { "name": "Picture", "rect": { "anchor": "stretch", "inset": [10, 60, 10, 10] },
              "components": [{ "type": "Image", "color": "#80C0FF" }] },
            { "name": "Row", "rect": { "anchor": "bottom-stretch", "size": [0, 50], "position": [0, 30] },
              "components": [{ "type": "RowLayout", "controlsWidth": true, "controlsHeight": true, "spacing": 8,
                               "align": "Center" }],
              "children": [
              { "name": "Icon", "components": [{ "type": "Image" }, { "type": "LayoutElement", "width": 30, "height": 30 }] },
              { "name": "Name", "components": [{ "type": "Label", "text": "Harbour", "size": 30 }] }] },
            { "name": "Badge", "rect": { "anchor": "top-right", "size": [50, 50] }, "components": [{ "type": "Image" }],
              "children": [{ "name": "Count", "components": [{ "type": "Label", "text": "12", "size": 24 }] }] }] })",
            &scroll->Content()->GetObject());
    }
    return scroll;
}

/// All the work of a frame up to the moment when the drawing device has it.
void RunFrame(BenchApp& app)
{
    app->Step();
    Painter::Begin();
    InterfaceRenderer::Draw();
}

void ScreenAtRest(benchmark::State& state)
{
    BenchApp app(false);
    MakeScreen();
    RunFrame(app);
    for ([[maybe_unused]] auto _ : state) {
        RunFrame(app);
    }
}
BENCHMARK(ScreenAtRest)->Unit(benchmark::kMicrosecond);

void ScreenMoving(benchmark::State& state)
{
    BenchApp app(false);
    const Ref<ScrollView> scroll = MakeScreen();
    RunFrame(app);
    int frame = 0;
    for ([[maybe_unused]] auto _ : state) {
        scroll->SetVerticalPosition(static_cast<float>(++frame % 200) / 200);
        RunFrame(app);
    }
}
BENCHMARK(ScreenMoving)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
