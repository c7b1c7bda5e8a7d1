#include "engine/app/Window.h"
#include "engine/render/Camera.h"
#include "engine/render/ParticleEmitter.h"
#include "engine/render/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"
#include "support/Picture.h"
#include "support/TestApp.h"

namespace engine {
namespace {

using namespace test;

/// A screen of 200 x 400 pixels that shows 2 x 4 units of the world.
class DrawingTest : public AppTest {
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

    static Ref<SpriteRenderer> Show(Tone tone, Vector3 place = {}, int order = 0)
    {
        const Ref<Object> object = Object::Create("sprite");
        object->GetTransform().SetPosition(place);
        const Ref<SpriteRenderer> renderer = object->AddComponent<SpriteRenderer>();
        renderer->SetSprite(Sprite::Create(Texture::Create(Plain(tone))));
        renderer->SetSortingOrder(order);
        return renderer;
    }
    /// The colour at a point of the world, in the next frame.
    Tone At(Vector2 place)
    {
        Step();
        const Pixels picture = Painter::Capture();
        const Vector2 pixel = camera->WorldToScreen(place);
        return ToneAt(picture, static_cast<int>(pixel.x), picture.height - 1 - static_cast<int>(pixel.y));
    }

    Ref<Camera> camera;
};

TEST_F(DrawingTest, SpritesLieWhereTheyShould)
{
    const Ref<SpriteRenderer> sprite = Show(Red, { 0.5f, 1 });
    EXPECT_EQ(At({ 0.02f, 0.55f }), Red);
    EXPECT_EQ(At({ 0.98f, 1.45f }), Red);
    EXPECT_EQ(At({ -0.02f, 1 }), Black);
    EXPECT_EQ(At({ 0.5f, 0.45f }), Black);
    EXPECT_EQ(At({ 0.5f, 1.55f }), Black);
    sprite->GetTransform().SetLocalAngles({ 0, 0, 45 });
    EXPECT_EQ(At({ 0.02f, 0.55f }), Black);
    EXPECT_EQ(At({ 0.5f, 1.65f }), Red);
    sprite->SetEnabled(false);
    EXPECT_EQ(At({ 0.5f, 1 }), Black);
}

TEST_F(DrawingTest, PicturesStandUprightAndMirrorAboutTheirPivot)
{
    Pixels picture = Plain(Red, 2, 2);
    picture.rgba[4] = 0, picture.rgba[5] = 255; // upper right: green
    const Ref<Texture> texture = Texture::Create(picture);
    const Ref<SpriteRenderer> renderer = Object::Create("sprite")->AddComponent<SpriteRenderer>();
    renderer->SetSprite(Sprite::Create(texture, { 0, 0, 2, 2 }, { 0, 0 }, 2));
    EXPECT_EQ(At({ 0.9f, 0.9f }), Green);
    EXPECT_EQ(At({ 0.1f, 0.1f }), Red);
    renderer->SetFlip(true, false);
    EXPECT_EQ(At({ -0.9f, 0.9f }), Green);
    EXPECT_EQ(At({ 0.5f, 0.5f }), Black);
    const Rect bounds = renderer->WorldBounds();
    EXPECT_EQ(bounds, (Rect { -1, 0, 1, 1 }));
}

TEST_F(DrawingTest, HigherOrdersThenNearerOnesThenLaterOnesAreAbove)
{
    const Ref<SpriteRenderer> red = Show(Red), green = Show(Green), blue = Show(Blue);
    EXPECT_EQ(At({}), Blue); // the last in the tree
    red->GetObject().MoveToFront();
    EXPECT_EQ(At({}), Red);
    green->GetTransform().SetPosition({ 0, 0, -1 });
    EXPECT_EQ(At({}), Green); // nearer to the camera
    blue->SetSortingOrder(1);
    EXPECT_EQ(At({}), Blue);
    red->SetSortingOrder(2147483647);
    blue->SetSortingOrder(-2147483647 - 1);
    green->GetObject().SetActive(false);
    EXPECT_EQ(At({}), Red);
    Destroy(Ref<Object>(&red->GetObject()));
    EXPECT_EQ(At({}), Blue);
}

TEST_F(DrawingTest, OrderHoldsWhereTexturesTakeTurns)
{
    // What shares a texture is drawn together, unless something lies between.
    const Ref<Sprite> red = Show(Red, { -0.5f, 1.5f })->GetSprite(), green = Show(Green, { 0.5f, 1.5f })->GetSprite();
    const auto add = [](const Ref<Sprite>& sprite, Vector3 place) {
        const Ref<SpriteRenderer> renderer = Object::Create("sprite")->AddComponent<SpriteRenderer>();
        renderer->SetSprite(sprite);
        renderer->GetTransform().SetPosition(place);
    };
    add(red, { 0, 1 });
    add(green, { -0.5f, 0.5f });
    add(red, { 0.5f, -1 });
    add(green, { 0.3f, -1.3f });
    EXPECT_EQ(At({ 0.3f, 1.3f }), Red); // above the first green one
    EXPECT_EQ(At({ -0.3f, 0.7f }), Green); // above the second red one
    EXPECT_EQ(At({ 0.7f, -0.7f }), Red);
    EXPECT_EQ(At({ 0.3f, -1 }), Green);
}

TEST_F(DrawingTest, NothingIsShownOfATextureThatIsGone)
{
    Show(Green);
    const Ref<SpriteRenderer> red = Show(Red);
    EXPECT_EQ(At({}), Red);
    DestroyAsset(red->GetSprite()->GetTexture());
    EXPECT_EQ(At({}), Green);
    DestroyAsset(red->GetSprite());
    EXPECT_EQ(At({}), Green);
    EXPECT_EQ(red->WorldBounds().width, 0);
}

TEST_F(DrawingTest, HalfTransparentEdgesStayClean)
{
    // The hidden colour under transparent pixels must not bleed into the visible ones.
    Pixels picture = Plain(Black, 2, 1, 0);
    std::fill_n(picture.rgba.begin(), 4, 255);
    Show(White, {}, -1);
    const Ref<SpriteRenderer> renderer = Object::Create("sprite")->AddComponent<SpriteRenderer>();
    renderer->SetSprite(Sprite::Create(Texture::Create(picture), { 0, 0, 2, 1 }, { 0.5f, 0.5f }, 4));
    EXPECT_EQ(At({}), White);
}

TEST_F(DrawingTest, TexturesChangeAndCanBeRead)
{
    const Ref<SpriteRenderer> sprite = Show(Red);
    const Ref<Texture>& texture = sprite->GetSprite()->GetTexture();
    texture->Update(50, 0, Plain(Green, 50, 50, 128));
    EXPECT_EQ(At({ -0.25f, 0.25f }), Red);
    EXPECT_EQ(At({ 0.25f, 0.25f }), (Tone { 0, 128, 0 }));
    const Pixels read = texture->Read();
    EXPECT_EQ(ToneAt(read, 20, 20), Red);
    EXPECT_EQ(ToneAt(read, 70, 20), Green);
    EXPECT_EQ(ToneAt(read, 70, 70), Red);
    EXPECT_EQ(read.rgba[70 * 4 + 3], 128);
    EXPECT_THROW(texture->Update(60, 0, Plain(Green, 50, 50)), ArgumentOutOfRange);
}

TEST_F(DrawingTest, OnlyWhatHasChangedIsDrawn)
{
    const Ref<SpriteRenderer> sprite = Show(Red);
    Step(3);
    auto drawnAfter = [this, before = Painter::DrawnFrames()](const auto& change) mutable {
        change();
        Step(3);
        return Painter::DrawnFrames() - std::exchange(before, Painter::DrawnFrames());
    };
    EXPECT_EQ(drawnAfter([] {}), 0);
    EXPECT_EQ(drawnAfter([&] { sprite->GetTransform().SetPosition({ 0.5f, 0 }); }), 1);
    EXPECT_EQ(drawnAfter([&] { sprite->GetSprite()->GetTexture()->Update(0, 0, Plain(Green, 50, 50)); }), 1);
    EXPECT_EQ(drawnAfter([] { Screen::SetWindowSize(220, 400); }), 1);
    EXPECT_EQ(drawnAfter([&] { // the device may give the new texture the old one's number
        const Ref<Sprite> old = sprite->GetSprite();
        DestroyAsset(old->GetTexture());
        sprite->SetSprite(Sprite::Create(Texture::Create(Plain(Blue))));
    }),
        1);
    EXPECT_EQ(At({ 0.5f, 0 }), Blue);

    const Ref<ParticleEmitter> sparks = Object::Create("sparks")->AddComponent<ParticleEmitter>();
    sparks->sprite = sprite->GetSprite();
    sparks->burst = 1;
    EXPECT_EQ(drawnAfter([&] { sparks->GetTransform().SetPosition({ 9, 0 }); }), 0); // they fly out of sight
    EXPECT_EQ(drawnAfter([&] { sparks->GetTransform().SetPosition({ 0.5f, 0 }); }), 3);
}

TEST_F(DrawingTest, GrayLooks)
{
    const Ref<SpriteRenderer> sprite = Show(Green);
    const Tone gray { 150, 150, 150 };
    sprite->SetLook(Look::Create("Custom/UIGray"));
    EXPECT_EQ(At({}), gray);
    const Ref<Look> picture = Look::Create("GrayPicture");
    sprite->SetLook(picture);
    EXPECT_EQ(At({}), Green);
    picture->SetFloat("_Gray", 0);
    EXPECT_EQ(At({}), gray);
    picture->SetFloat("_Gray", 0.5f);
    const Tone half = At({});
    EXPECT_NEAR(half.r, 75, 1);
    EXPECT_NEAR(half.g, 202, 1);
    sprite->SetLook({});
    EXPECT_EQ(At({}), Green);
}

TEST_F(DrawingTest, SpotlightsLeaveARoundHole)
{
    const Ref<SpriteRenderer> sprite = Show(Green);
    sprite->GetTransform().SetLocalScale({ 2, 2, 2 });
    const Ref<Look> look = Look::Create("Spotlight");
    look->countsInWorldUnits = false; // but in those of the sprite
    look->SetFloat("_Slider", 0.25f);
    look->SetVector("_Center", { 0.1f, 0, 0, 0 });
    sprite->SetLook(look);
    EXPECT_EQ(At({ 0.2f, 0 }), Black);
    EXPECT_EQ(At({ 0.2f, 0.45f }), Black);
    EXPECT_EQ(At({ 0.2f, 0.52f }), Green);
    EXPECT_EQ(At({ 0.53f, 0.4f }), Green); // a square hole would reach this far
    EXPECT_EQ(At({ -0.32f, 0 }), Green);
    look->SetFloat("_Slider", 0);
    EXPECT_EQ(At({ 0.2f, 0 }), Green);
}

TEST_F(DrawingTest, ParticlesStartAfreshAndFadeWithTheirLook)
{
    const Ref<Object> object = Object::Create("sparks");
    object->SetActive(false);
    const Ref<ParticleEmitter> sparks = object->AddComponent<ParticleEmitter>();
    sparks->sprite = Sprite::Create(Texture::Create(Plain(White)));
    sparks->rate = 0;
    sparks->burst = 3;
    sparks->looping = false;
    sparks->lifetime = { 0.5f, 0.5f };
    sparks->speed = { 0, 0 };
    object->SetActive(true);
    sparks->startColor = { 1, 0, 0, 1 }; // still in time for the first ones
    object->GetTransform().SetPosition({ 0, 1 });
    EXPECT_EQ(At({ 0, 1 }), Red);
    EXPECT_EQ(sparks->Count(), 3);

    const Ref<Look> look = Look::Create("FadingParticles");
    sparks->SetLook(look);
    look->SetFloat("_A", 0);
    EXPECT_EQ(At({ 0, 1 }), Black);

    Step(30);
    EXPECT_EQ(sparks->Count(), 0);
    object->SetActive(false);
    sparks->lifetimeFactor = 2;
    object->SetActive(true);
    Step(50);
    EXPECT_EQ(sparks->Count(), 3);
}

TEST_F(DrawingTest, WideWindowsGetBlackBars)
{
    Screen::SetWindowSize(500, 400);
    EXPECT_EQ(Screen::Size(), (Vector2 { 260, 400 }));
    Show(Red)->GetTransform().SetLocalScale({ 9, 9, 9 });
    Step();
    EXPECT_EQ(Painter::Capture().width, 260);
    EXPECT_EQ(Window::ToScreen(120, 400), (Vector2 {}));
    EXPECT_EQ(Window::ToScreen(380, 0), (Vector2 { 260, 400 }));
}

} // namespace
} // namespace engine
