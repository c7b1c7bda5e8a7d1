#include "support/TestApp.h"

#include "engine/assets/Bundle.h"
#include "engine/assets/BundleWriter.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/PackedPixels.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"

#include <fstream>

namespace engine {
namespace {

using Bytes = std::vector<std::uint8_t>;

Bytes Picture(int width, int height)
{
    Pixels pixels { width, height, {} };
    for (int i = 0; i < width * height; ++i) {
        pixels.rgba.insert(pixels.rgba.end(), { static_cast<std::uint8_t>(i), 0, 0, 255 });
    }
    return pixels.EncodePng();
}

Bytes MakeBundle()
{
    BundleWriter writer("harbour");
    writer.AddText(AssetType::Text, "harbour_MapData", R"({"ship": 1})");
    writer.AddPicture("tile", Picture(8, 4), 50);
    AssetEntry atlas;
    atlas.name = "Thumbnails";
    atlas.sprites.resize(2);
    atlas.sprites[0].name = "boat";
    atlas.sprites[0].area = { 1, 0, 2, 2 };
    atlas.sprites[1].name = "buoy";
    atlas.sprites[1].area = { 3, 1, 1, 3 };
    writer.AddAtlas(atlas, { Picture(4, 4) });
    writer.AddText(AssetType::Template, "Anchor", R"({ "name": "Anchor" })");
    writer.AddText(
        AssetType::Scene, "harbour_scene", R"({ "objects": [ { "name": "Map" }, { "include": "Anchor" } ] })");
    return writer.Finish();
}

Task<> LoadScene(Ref<Bundle> bundle, std::string name)
{
    Task<Ref<Scene>> loading = Scenes::Load(bundle, name, SceneMode::Additive);
    co_await loading;
}

class Link : public DataAsset {
public:
    static void Describe(Type<Link>& type)
    {
        type.Base<DataAsset>();
        type.Field("next", &Link::next);
    }
    Ref<Link> next;
};

class BundleTest : public test::AppTest { };

TEST_F(BundleTest, GivesWhatWasPackedByNameAndType)
{
    const Ref<Bundle> bundle = Bundle::FromMemory(MakeBundle(), "harbour.bundle");
    ASSERT_TRUE(bundle);
    EXPECT_EQ(bundle->Name(), "harbour");
    EXPECT_EQ(bundle->Find<TextAsset>("harbour_MapData")->Text(), R"({"ship": 1})");
    EXPECT_FALSE(bundle->Find<Sprite>("harbour_MapData"));
    EXPECT_FALSE(bundle->Find<TextAsset>("missing"));
    EXPECT_TRUE(bundle->Contains("tile"));
    EXPECT_FALSE(bundle->Contains("Tile"));

    const Ref<Sprite> tile = bundle->Find<Sprite>("tile");
    EXPECT_EQ(tile->Size(), Vector2(0.16f, 0.08f));
    EXPECT_EQ(tile->GetTexture(), bundle->Find<Texture>("tile"));
    const Ref<Sprite> buoy = bundle->Find<Atlas>("Thumbnails")->Find("buoy");
    EXPECT_EQ(buoy->Area(), Rect(3, 1, 1, 3));
    const Pixels cut = bundle->Find<Texture>("Thumbnails/buoy")->Read();
    EXPECT_EQ(cut.height, 3);
    EXPECT_EQ(cut.rgba[4], 11); // second row: third row and fourth column of the page

    std::vector<std::string> sprites;
    for (const Ref<Asset>& sprite : bundle->All(AssetType::Sprite)) {
        sprites.push_back(sprite->Name());
    }
    EXPECT_EQ(sprites, (std::vector<std::string> { "tile", "boat", "buoy" }));
    EXPECT_EQ(bundle->SceneNames(), std::vector<std::string> { "harbour_scene" });
}

TEST_F(BundleTest, ItsSceneLoadsAndFindsItsTemplates)
{
    const Ref<Bundle> bundle = Bundle::FromMemory(MakeBundle(), "harbour.bundle");
    Start(LoadScene(bundle, "harbour_scene"));
    EXPECT_TRUE(app->StepUntil([] { return Scenes::FindObject("Anchor") != nullptr; }, 5));
    EXPECT_EQ(Scenes::FindObject("Map")->GetScene()->Name(), "harbour_scene");

    Start(LoadScene(bundle, "missing"));
    Start(LoadScene({}, "missing"));
    Step(3);
    EXPECT_EQ(TakeComplaints().size(), 2);
    EXPECT_EQ(Scenes::Loaded().size(), 2);
}

TEST_F(BundleTest, DataMayNameOtherDataButNotItself)
{
    TypeRegistry::Register<Link>();
    BundleWriter writer("links");
    writer.AddText(AssetType::Data, "first", R"({ "type": "Link", "next": "second" })");
    writer.AddText(AssetType::Data, "second", R"({ "type": "Link", "next": "first" })");
    const Ref<Bundle> bundle = Bundle::FromMemory(writer.Finish(), "links");
    const Ref<Asset> first = bundle->Find("first", AssetType::Data);
    EXPECT_EQ(dynamic_cast<Link&>(*first).next, bundle->Find("second", AssetType::Data));
    EXPECT_EQ(TakeComplaints().size(), 1);
}

TEST_F(BundleTest, LoadsFromTheMiddleOfAFile)
{
    const std::filesystem::path path = dataFolder / "thumbnail.bundle";
    const Bytes bytes = MakeBundle();
    std::ofstream file(path, std::ios::binary);
    file << std::string(32, 'x') << std::string(bytes.begin(), bytes.end());
    file.close();
    EXPECT_TRUE(Bundle::FromFile(path, 32)->Find<Texture>("tile"));
    for (const std::int64_t offset : { 0, 31, 100000, -1 }) {
        EXPECT_FALSE(Bundle::FromFile(path, offset)) << offset;
    }
    EXPECT_FALSE(Bundle::FromFile(dataFolder / "missing", 0));
    EXPECT_EQ(TakeComplaints().size(), 5);
}

TEST_F(BundleTest, UnloadsWithOrWithoutItsAssets)
{
    const Bytes bytes = MakeBundle();
    const Ref<Bundle> first = Bundle::FromMemory(bytes, "first"), second = Bundle::FromMemory(bytes, "second");
    const Ref<Sprite> gone = first->Find<Sprite>("Thumbnails/boat"), kept = second->Find<Sprite>("Thumbnails/boat");
    const Ref<Texture> page = gone->GetTexture();
    Bundle::Unload(first, true);
    EXPECT_FALSE(first);
    EXPECT_FALSE(gone);
    EXPECT_FALSE(page);

    Bundle::Unload(second, false);
    Assets::ReleaseUnused();
    EXPECT_TRUE(kept->GetTexture());
}

TEST_F(BundleTest, OpenBundlesKeepWhatWasLoaded)
{
    const Ref<Bundle> bundle = Bundle::FromMemory(MakeBundle(), "harbour");
    const Texture* texture = bundle->Find<Texture>("tile").Get();
    Assets::ReleaseUnused();
    EXPECT_EQ(bundle->Find<Texture>("tile").Get(), texture);
}

TEST_F(BundleTest, CutAtAnyLengthIsNoBundle)
{
    const Bytes bytes = MakeBundle();
    for (std::size_t length = 0; length < bytes.size(); ++length) {
        ASSERT_FALSE(Bundle::FromMemory(Bytes(bytes.begin(), bytes.begin() + static_cast<long>(length)), "cut"))
            << length;
        ASSERT_EQ(TakeComplaints().size(), 1) << length;
    }
}

TEST_F(BundleTest, DamagedBytesNeverDoHarmAndOneReadFindsThem)
{
    const auto isSound = [](const Bytes& data) {
        try {
            Bundle::Check(data);
            return true;
        } catch (const Failure&) {
            return false;
        }
    };
    const Bytes bytes = MakeBundle();
    EXPECT_TRUE(isSound(bytes));
    for (std::size_t place = 0; place < bytes.size(); ++place) {
        Bytes damaged = bytes;
        damaged[place] ^= 0xff;
        const bool passes = isSound(damaged); // bytes that nothing depends on may be wrong
        std::size_t count = 0;
        if (const Ref<Bundle> bundle = Bundle::FromMemory(std::move(damaged), "damaged")) {
            for (const AssetType type : { AssetType::Text, AssetType::Atlas, AssetType::Sprite, AssetType::Template }) {
                count += bundle->All(type).size();
            }
            Bundle::Unload(bundle, true);
        }
        EXPECT_TRUE(!passes || count == 6) << place;
    }
    TakeComplaints();
}

TEST_F(BundleTest, ClaimsOfHugeFilesAreRefused)
{
    Bytes bytes = MakeBundle();
    // The size stands 22 bytes into a file's own header and 24 bytes into its entry in the list.
    const std::pair<std::string, std::size_t> places[] = { { "PK\x03\x04", 22 }, { "PK\x01\x02", 24 } };
    for (const auto& [mark, offset] : places) {
        const auto last = std::find_end(bytes.begin(), bytes.end(), mark.begin(), mark.end());
        ASSERT_NE(last, bytes.end());
        *(last + static_cast<long>(offset) + 3) = 0x7f;
    }
    EXPECT_FALSE(Bundle::FromMemory(std::move(bytes), "huge"));
    const auto complaints = TakeComplaints();
    ASSERT_EQ(complaints.size(), 1);
    EXPECT_NE(complaints[0].find("too large"), std::string::npos) << complaints[0];
}

TEST_F(BundleTest, PicturesMayNotBeHugeTogether)
{
    Bytes large = PackedPixels::Pack({ 1, 1, Bytes(4) });
    large[5] = large[7] = 6000 >> 8; // what it claims is enough: it would be believed
    for (const int count : { 1, 2 }) {
        BundleWriter writer("large");
        AssetEntry atlas;
        atlas.name = "tiles";
        writer.AddAtlas(atlas, std::vector<Bytes>(static_cast<std::size_t>(count), large));
        EXPECT_EQ(static_cast<bool>(Bundle::FromMemory(writer.Finish(), "large")), count == 1);
    }
    EXPECT_EQ(TakeComplaints().size(), 1);
}

} // namespace
} // namespace engine
