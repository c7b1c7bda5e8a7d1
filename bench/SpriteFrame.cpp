#include "BenchApp.h"

#include "engine/app/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/render/WorldRenderer.h"

#include <benchmark/benchmark.h>

#include <chrono>

namespace engine::bench {

namespace {

constexpr int TextureCount = 8;

std::vector<Ref<Sprite>> MakeSprites()
{
    std::vector<Ref<Sprite>> sprites;
    for (int i = 0; i < TextureCount; ++i) {
        const auto tone = static_cast<std::uint8_t>(32 * (i + 1) - 1);
        Pixels pixels { 8, 8, {} };
        for (int k = 0; k < 8 * 8; ++k) {
            pixels.rgba.insert(pixels.rgba.end(), { tone, 128, 50, 255 });
        }
        sprites.push_back(Sprite::Create(Texture::Create(std::move(pixels))));
    }
    return sprites;
}

/// Rotated sprites that all move: the work of a frame up to the moment when the
/// drawing device has it. Showing it is left out.
void SpriteFrame(benchmark::State& state)
{
    BenchApp app;
    const Ref<Object> cameraObject = Object::Create("camera");
    cameraObject->SetTag("MainCamera");
    cameraObject->AddComponent<Camera>()->SetSize(6.4f); // 100 pixels a unit
    const std::vector<Ref<Sprite>> sprites = MakeSprites();
    std::vector<Ref<Object>> objects;
    const int count = static_cast<int>(state.range(0));
    for (int i = 0; i < count; ++i) {
        const Ref<SpriteRenderer> renderer = Object::Create("sprite")->AddComponent<SpriteRenderer>();
        renderer->SetSprite(sprites[i * TextureCount / count]);
        renderer->GetTransform().SetLocalAngles({ 0, 0, 3 });
        objects.emplace_back(&renderer->GetObject());
    }
    int frame = 0;
    double best = 1; // what the work takes when nobody else wants the processor
    for ([[maybe_unused]] auto _ : state) {
        const auto start = std::chrono::steady_clock::now();
        ++frame;
        for (int i = 0; i < count; ++i) {
            const int x = (i * 37 + frame) % 660 - 330, y = (i * 91 + frame) % 1200 - 600;
            objects[i]->GetTransform().SetLocalPosition({ static_cast<float>(x) / 100, static_cast<float>(y) / 100 });
        }
        Painter::Begin();
        WorldRenderer::Draw();
        Painter::End();
        const double seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
        state.SetIterationTime(seconds);
        best = std::min(best, seconds);
        Window::Show();
    }
    state.counters["best_us"] = best * 1e6;
}
BENCHMARK(SpriteFrame)->Arg(3000)->UseManualTime()->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace engine::bench
