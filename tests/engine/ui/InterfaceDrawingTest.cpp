#include "support/Picture.h"
#include "support/TestApp.h"

#include "engine/render/Painter.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/InterfaceRenderer.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectMask.h"

namespace engine {
namespace {

using namespace test;

/// A screen of 270 x 480 pixels: four canvas units a pixel.
class InterfaceDrawingTest : public test::AppTest {
protected:
    InterfaceDrawingTest()
    {
        Draw({ 270, 480 });
        canvas = Canvas::Create();
    }

    /// An image around the middle, 400 units wide and high unless told otherwise.
    static Ref<Image> Show(const Ref<Object>& parent, Color color = {}, Vector2 size = { 400, 400 })
    {
        const Ref<Image> image = Object::Create("image", parent)->AddComponent<Image>();
        image->SetColor(color);
        image->GetRectTransform().SetSizeDelta(size);
        return image;
    }
    /// The colours at points around the middle, in units, in the next frame.
    std::vector<Tone> At(std::initializer_list<Vector2> points)
    {
        Step();
        const Pixels picture = Painter::Capture();
        std::vector<Tone> tones;
        for (const Vector2 point : points) {
            const int x = 135 + static_cast<int>(std::floor(point.x / 4));
            const int y = 239 - static_cast<int>(std::floor(point.y / 4));
            tones.push_back(ToneAt(picture, x, y));
        }
        return tones;
    }
    using Tones = std::vector<Tone>;

    Ref<Object> canvas;
};

TEST_F(InterfaceDrawingTest, LaterOnesAreAboveUnlessACanvasLiftsOthers)
{
    const Ref<Image> red = Show(canvas, { 1, 0, 0 });
    Show(canvas, { 0, 1, 0 });
    Show(&red->GetObject(), { 0, 0, 1 }, { 100, 100 });
    EXPECT_EQ(At({ { 0, 0 }, { 190, 0 }, { 210, 0 } }), (Tones { Green, Green, Black }));
    const Ref<Canvas> raised = red->GetObject().AddComponent<Canvas>();
    raised->SetSortingOrder(700);
    EXPECT_EQ(At({ { 0, 0 }, { 190, 0 } }), (Tones { Blue, Red }));
    Destroy(raised);
    EXPECT_EQ(At({ { 0, 0 }, { 190, 0 } }), (Tones { Green, Green }));
}

TEST_F(InterfaceDrawingTest, SeveralRootsKeepTheirOrderThroughHiding)
{
    Show(canvas, { 1, 0, 0 });
    Show(Canvas::Create("second"), { 0, 1, 0 });
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Green });
    canvas->SetActive(false);
    canvas->SetActive(true);
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Green });
}

TEST_F(InterfaceDrawingTest, EveryChangeIsSeenInTheNextPicture)
{
    const Ref<Object> view = Object::Create("view", canvas);
    const Ref<Image> image = Show(view, { 1, 0, 0 }, { 100, 100 });
    const std::initializer_list<Vector2> places { { 0, 0 }, { 200, 0 } };
    EXPECT_EQ(At(places), (Tones { Red, Black }));
    RectTransform::Of(view)->SetAnchoredPosition({ 200, 0 });
    EXPECT_EQ(At(places), (Tones { Black, Red }));
    image->GetRectTransform().SetWidth(500);
    EXPECT_EQ(At(places), (Tones { Red, Red }));
    image->SetColor({ 0, 1, 0 });
    EXPECT_EQ(At(places), (Tones { Green, Green }));
    view->AddComponent<CanvasGroup>()->SetAlpha(0);
    EXPECT_EQ(At(places), (Tones { Black, Black }));
    view->GetComponent<CanvasGroup>()->SetAlpha(1);
    EXPECT_EQ(At(places), (Tones { Green, Green }));
    canvas->AddComponent<CanvasGroup>()->SetAlpha(0);
    EXPECT_EQ(At(places), (Tones { Black, Black }));
    view->GetComponent<CanvasGroup>()->SetFadesAlone(true);
    EXPECT_EQ(At(places), (Tones { Green, Green }));
    image->SetEnabled(false);
    EXPECT_EQ(At(places), (Tones { Black, Black }));
    image->SetEnabled(true);
    view->SetActive(false);
    EXPECT_EQ(At(places), (Tones { Black, Black }));
}

TEST_F(InterfaceDrawingTest, WindowsCutWhatLiesBelowThem)
{
    const Ref<Image> window = Show(canvas, { 0, 0, 1 }, { 200, 200 });
    const Ref<Image> content = Show(&window->GetObject(), { 1, 0, 0 }, { 80, 400 });
    window->GetObject().AddComponent<RectMask>();
    const std::initializer_list<Vector2> places { { 0, 90 }, { 0, 110 }, { 90, 0 } };
    EXPECT_EQ(At(places), (Tones { Red, Black, Blue }));
    content->SetMasked(false);
    EXPECT_EQ(At(places), (Tones { Red, Red, Blue }));
}

TEST_F(InterfaceDrawingTest, SoftWindowsFadeOutWhatLiesBelowThem)
{
    const Ref<Image> window = Show(canvas, { 0, 0, 0 }, { 200, 200 });
    const Ref<Image> content = Show(&window->GetObject(), { 1, 1, 1 }, { 80, 400 });
    content->GetObject().AddComponent<RectMask>(); // a hard window inside is veiled by the outer one
    Show(&content->GetObject(), { 1, 1, 1 }, { 80, 400 });
    window->GetObject().AddComponent<RectMask>()->SetSoftEdges({ 0, 0, 0, 80 });
    const Tones tones = At({ { 0, -90 }, { 0, 10 }, { 0, 50 }, { 0, 90 }, { 0, 104 } });
    EXPECT_EQ(tones[0], White) << "the lower edge is hard";
    EXPECT_EQ(tones[1], White);
    EXPECT_LT(tones[2].r, tones[1].r);
    EXPECT_LT(tones[3].r, tones[2].r);
    EXPECT_GT(tones[3].r, 0);
    EXPECT_EQ(tones[4], Black);
}

TEST_F(InterfaceDrawingTest, FillShowsAPart)
{
    const Ref<Image> image = Show(canvas);
    const std::initializer_list<Vector2> quarters { { 100, 100 }, { 100, -100 }, { -100, -100 }, { -100, 100 } };
    struct Case {
        FillMethod method;
        Side start;
        bool clockwise;
        float amount;
        const char* shown; // upper right, lower right, lower left, upper left
    };
    for (const Case& test : {
             Case { FillMethod::Horizontal, Side::Left, true, 0.5f, "..##" },
             { FillMethod::Horizontal, Side::Right, true, 0.5f, "##.." },
             { FillMethod::Vertical, Side::Bottom, true, 0.5f, ".##." },
             { FillMethod::Vertical, Side::Top, true, 0.5f, "#..#" },
             { FillMethod::Radial, Side::Bottom, true, 0.25f, "..#." },
             { FillMethod::Radial, Side::Bottom, true, 0.75f, "#.##" },
             { FillMethod::Radial, Side::Top, false, 0.5f, "..##" },
             { FillMethod::Radial, Side::Right, false, 0.1f, "...." },
             { FillMethod::Radial, Side::Right, false, 1, "####" },
             { FillMethod::Radial, Side::Right, false, 0, "...." },
         }) {
        image->SetFill(test.method, test.start, test.clockwise);
        image->SetFillAmount(test.amount);
        std::string shown;
        for (const Tone& tone : At(quarters)) {
            shown += tone == White ? '#' : '.';
        }
        EXPECT_EQ(shown, test.shown) << EnumName(test.method) << " from " << EnumName(test.start) << " " << test.amount;
    }
}

/// Ten pixels a side: a red border two pixels wide around a green middle.
Ref<Sprite> Framed(Vector4 border)
{
    Pixels pixels { 10, 10, {} };
    for (int y = 0; y < 10; ++y) {
        for (int x = 0; x < 10; ++x) {
            const bool isInside = std::min({ x, y, 9 - x, 9 - y }) >= 2;
            const std::uint8_t red = isInside ? 0 : 255, green = isInside ? 255 : 0;
            pixels.rgba.insert(pixels.rgba.end(), { red, green, 0, 255 });
        }
    }
    return Sprite::Create(Texture::Create(std::move(pixels)), { 0, 0, 10, 10 }, { 0.5f, 0.5f }, 10, border);
}

TEST_F(InterfaceDrawingTest, BordersKeepTheirSize)
{
    const Ref<Image> image = Show(canvas); // 10 units a pixel of the sprite
    image->SetSprite(Framed({}));
    const std::initializer_list<Vector2> places { { -190, 0 }, { -150, 0 }, { 0, 190 }, { 0, 150 }, { 0, 0 } };
    EXPECT_EQ(At(places), (Tones { Red, Red, Red, Red, Green }));
    image->SetSprite(Framed({ 2, 2, 2, 2 }));
    EXPECT_EQ(At(places), (Tones { Red, Green, Red, Green, Green }));
    image->SetFillAmount(0.5f); // gets shorter with both its ends
    EXPECT_EQ(At({ { -190, 0 }, { -100, 0 }, { -10, 0 }, { 10, 0 } }), (Tones { Red, Green, Red, Black }));
    image->SetNativeSize();
    EXPECT_EQ(image->GetRectTransform().Size(), Vector2(100, 100));
}

TEST_F(InterfaceDrawingTest, PicturesThatAreGoneShowNothing)
{
    const Ref<Image> image = Show(canvas);
    const Ref<Sprite> sprite = Framed({}), other = Framed({});
    image->SetSprite(sprite);
    image->SetOverrideSprite(other);
    EXPECT_EQ(image->ActiveSprite(), other);
    DestroyAsset(other);
    EXPECT_EQ(image->ActiveSprite(), sprite);
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Green });
    DestroyAsset(sprite->GetTexture());
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Black });
    const Ref<RawImage> raw = Object::Create("raw", canvas)->AddComponent<RawImage>();
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Black });
    raw->SetTexture(Texture::White());
    EXPECT_EQ(At({ { 0, 0 } }), Tones { White });
}

TEST_F(InterfaceDrawingTest, LooksChangeTheDrawing)
{
    const Ref<Image> image = Show(canvas, { 1, 0, 0 });
    const Ref<Look> spotlight = Look::Create("Spotlight");
    spotlight->countsInWorldUnits = false;
    spotlight->SetVector("_Center", { 100, 0, 0, 0 });
    spotlight->SetFloat("_Slider", 50);
    image->SetLook(spotlight);
    const std::initializer_list<Vector2> places { { 100, 0 }, { 60, 0 }, { 0, 0 } };
    EXPECT_EQ(At(places), (Tones { Black, Black, Red }));
    spotlight->SetFloat("_Slider", 20);
    EXPECT_EQ(At(places), (Tones { Black, Red, Red }));
    image->SetLook({});
    EXPECT_EQ(At(places), (Tones { Red, Red, Red }));
}

/// Paints what is below it blue, and counts how often it was asked.
class Tinter : public MeshEffect {
public:
    static void Describe(Type<Tinter>& type) { type.Base<MeshEffect>(); }
    void Change(Mesh& mesh) override
    {
        ++changes;
        for (Vertex& corner : mesh.corners) {
            corner.SetColor({ 0, 0, 1 });
        }
    }
    int changes = 0;
};

TEST_F(InterfaceDrawingTest, EffectsRewriteTheMeshOnlyWhenItIsMadeAnew)
{
    const Ref<Image> image = Show(canvas, { 1, 0, 0 });
    const Ref<Tinter> tinter = image->GetObject().AddComponent<Tinter>();
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Blue });
    image->GetRectTransform().SetAnchoredPosition({ 20, 0 });
    Step(3);
    EXPECT_EQ(tinter->changes, 1);
    tinter->SetEnabled(false);
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Red });
}

/// Stands for particles: draws itself between the graphics around it.
class Spark : public Component, public DrawsInView {
public:
    static void Describe(Type<Spark>& type) { type.Base<Component>(); }
    void DrawInView(const Affine& worldToScreen, float alpha) override
    {
        const Vector2 center = worldToScreen.Apply(GetTransform().Position().XY());
        std::array<Vertex, 4> corners;
        const Vector2 offsets[] = { { -5, -5 }, { -5, 5 }, { 5, 5 }, { 5, -5 } };
        for (int i = 0; i < 4; ++i) {
            corners[i].x = center.x + offsets[i].x, corners[i].y = center.y + offsets[i].y;
            corners[i].SetColor({ 0, 0, 1, alpha });
        }
        Painter::Quads(Texture::White(), corners);
    }
};

TEST_F(InterfaceDrawingTest, WhatDrawsItselfDoesSoAtItsPlaceInTheTree)
{
    Show(canvas, { 1, 0, 0 });
    Object::Create("spark", canvas)->AddComponent<Spark>();
    const Ref<Image> cover = Show(canvas, { 0, 1, 0 });
    EXPECT_EQ(At({ { 0, 0 } }), Tones { Green });
    cover->GetObject().SetActive(false);
    EXPECT_EQ(At({ { 0, 0 }, { 60, 0 } }), (Tones { Blue, Red }));
}

} // namespace
} // namespace engine
