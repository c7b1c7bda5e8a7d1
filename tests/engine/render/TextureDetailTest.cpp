#include "engine/render/TextureDetail.h"
#include "engine/assets/Bundle.h"
#include "engine/assets/BundleWriter.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "support/Picture.h"
#include "support/TestApp.h"

namespace engine {
namespace {

using namespace test;

constexpr int Side = 1024;
constexpr std::int64_t Whole = std::int64_t { Side } * Side * 4 * 85 / 64; // with its three smaller copies

/// A bundle with a large picture and an atlas of the same size, and a screen of 200 x 400 pixels.
class TextureDetailTest : public AppTest {
protected:
    TextureDetailTest()
    {
        Draw({ 200, 400 });
        const Ref<Object> eye = Object::Create("camera");
        eye->SetTag("MainCamera");
        eye->GetTransform().SetPosition({ 0, 0, -10 });
        camera = eye->AddComponent<Camera>();

        BundleWriter writer("large");
        writer.AddPicture("tile", Plain(Red, Side, Side).EncodePng());
        AssetEntry atlas;
        atlas.name = "icons";
        atlas.sprites.resize(1);
        atlas.sprites[0].name = "star";
        atlas.sprites[0].area = { 0, 0, Side, Side };
        writer.AddAtlas(atlas, { Plain(Green, Side, Side).EncodePng() });
        bundle = Bundle::FromMemory(writer.Finish(), "large.bundle");
        others = Texture::DeviceBytes();
    }

    Ref<SpriteRenderer> Show(const char* sprite) const
    {
        const Ref<SpriteRenderer> renderer = Object::Create(sprite)->AddComponent<SpriteRenderer>();
        renderer->SetSprite(bundle->Find<Sprite>(sprite));
        return renderer;
    }
    /// From now on there is only room for what is in sight.
    void FillMemory()
    {
        const std::int64_t before = Texture::DeviceBytes();
        for (Ref<Texture>& texture : filling) {
            texture = Texture::CreateClear(4096, 4096, "filling");
        }
        others += Texture::DeviceBytes() - before;
    }
    /// As if a sprite filled so much of the screen's width, for some time.
    std::int64_t BytesAfter(float screenWidths, double seconds)
    {
        camera->SetSize(Side / 100.0f / screenWidths);
        Step(static_cast<int>(seconds * 10), 0.1);
        return Texture::DeviceBytes() - others;
    }

    Ref<Camera> camera;
    Ref<Bundle> bundle;
    std::int64_t others = 0;
    Ref<Texture> filling[3];
};

TEST_F(TextureDetailTest, APictureTakesTheMemoryOfWhatTheScreenShows)
{
    const Ref<SpriteRenderer> tile = Show("tile");
    EXPECT_LT(Texture::DeviceBytes() - others, Whole / 3); // nobody has come near yet
    EXPECT_EQ(BytesAfter(6, 0.5), Whole);
    EXPECT_EQ(BytesAfter(1, 15), Whole); // whoever comes back sees it sharp at once
    FillMemory();
    EXPECT_LT(BytesAfter(1, 2), Whole / 10);
    EXPECT_EQ(ToneAt(Painter::Capture(), 100, 200), Red);
    EXPECT_EQ(tile->GetSprite()->GetTexture()->Width(), Side);
    EXPECT_EQ(tile->GetSprite()->GetTexture()->Read().width, Side);
}

TEST_F(TextureDetailTest, AnAtlasIsWholeWhileAnyOfItIsSeenAndBeforeALoadEnds)
{
    const Ref<SpriteRenderer> star = Show("icons/star");
    FillMemory();
    EXPECT_EQ(BytesAfter(0.1f, 15), Whole);
    star->SetEnabled(false);
    EXPECT_LT(BytesAfter(1, 2), Whole / 3);

    const AssetLoad load = bundle->Load<Sprite>("icons/star");
    EXPECT_TRUE(app->StepUntil([&] { return load.IsDone(); }, 5));
    EXPECT_EQ(Texture::DeviceBytes() - others, Whole);

    EXPECT_LT(BytesAfter(1, 2), Whole / 3);
    star->SetEnabled(true);
    EXPECT_EQ(BytesAfter(1, 0.5), Whole);
}

TEST_F(TextureDetailTest, APictureOfTheScreenHasAllDetail)
{
    Show("tile");
    camera->SetSize(1);
    Step();
    EXPECT_LT(Texture::DeviceBytes() - others, Whole / 3);
    Painter::Capture();
    EXPECT_EQ(Texture::DeviceBytes() - others, Whole);
}

} // namespace
} // namespace engine
