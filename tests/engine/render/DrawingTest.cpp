#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"
#include "support/TestApp.h"

namespace engine {
namespace {

struct Tone {
    int r, g, b;
    bool operator==(const Tone&) const = default;
    friend void PrintTo(const Tone& tone, std::ostream* out)
    {
        *out << "(" << tone.r << ", " << tone.g << ", " << tone.b << ")";
    }
};

constexpr Tone Black { 0, 0, 0 }, Red { 255, 0, 0 }, Green { 0, 255, 0 }, Blue { 0, 0, 255 };

/// A screen of 200 x 400 pixels that shows 2 x 4 units of the world.
class DrawingTest : public test::AppTest {
protected:
    DrawingTest()
    {
        Draw({ 200, 400 });
        const Ref<Object> object = Object::Create("camera");
        object->SetTag("MainCamera");
        object->GetTransform().SetPosition({ 0, 0, -10 });
        camera = object->AddComponent<Camera>();
        camera->SetSize(2);
    }

    static Ref<Texture> Plain(Tone tone, int width = 100, int height = 100)
    {
        Pixels pixels { width, height, {} };
        for (int i = 0; i < width * height; ++i) {
            for (const int part : { tone.r, tone.g, tone.b, 255 }) {
                pixels.rgba.push_back(static_cast<std::uint8_t>(part));
            }
        }
        return Texture::Create(std::move(pixels));
    }
    static Ref<SpriteRenderer> Show(const Ref<Texture>& texture, Vector3 place = {}, int order = 0)
    {
        const Ref<Object> object = Object::Create("sprite");
        object->GetTransform().SetPosition(place);
        const Ref<SpriteRenderer> renderer = object->AddComponent<SpriteRenderer>();
        renderer->SetSprite(Sprite::Create(texture));
        renderer->SetSortingOrder(order);
        return renderer;
    }
    /// The colour at a point of the world, in the next frame.
    Tone At(Vector2 place)
    {
        Step();
        const Pixels picture = Painter::Capture();
        const Vector2 pixel = camera->WorldToScreen(place);
        const std::size_t start =
            ((picture.height - 1 - static_cast<int>(pixel.y)) * picture.width + static_cast<int>(pixel.x)) * 4u;
        return { picture.rgba.at(start), picture.rgba.at(start + 1), picture.rgba.at(start + 2) };
    }

    Ref<Camera> camera;
};

TEST_F(DrawingTest, SpritesLieWhereTheyShould)
{
    Show(Plain(Red), { 0.5f, 1 });
    EXPECT_EQ(At({ 0.02f, 0.55f }), Red);
    EXPECT_EQ(At({ 0.98f, 1.45f }), Red);
    EXPECT_EQ(At({ -0.02f, 1 }), Black);
    EXPECT_EQ(At({ 0.5f, 0.45f }), Black);
    EXPECT_EQ(At({ 0.5f, 1.55f }), Black);
}

} // namespace
} // namespace engine
