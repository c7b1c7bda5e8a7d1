#include "support/TestApp.h"

#include "engine/app/Clock.h"
#include "engine/assets/Assets.h"
#include "engine/assets/BundleWriter.h"
#include "engine/assets/LoadHooks.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/ui/Theme.h"

#include <fstream>

namespace engine {
namespace {

/// Runs on a small catalogue of its own.
class AssetsTest : public test::AppTest {
protected:
    AssetsTest()
    {
        BundleWriter writer("test");
        writer.AddText(AssetType::Text, "build_info", "7");
        writer.AddPicture("boat", Pixels { 4, 4, std::vector<std::uint8_t>(64, 255) }.EncodePng());
        writer.AddText(AssetType::Template, "View", R"({ "name": "View", "children": [ { "name": "boat" } ] })");
        writer.AddText(AssetType::Template, "Broken", "{ \"name\": ");
        for (const char* prop : { "Props/coin", "Props/hint" }) {
            AssetEntry asset;
            asset.name = asset.file = prop;
            asset.labels = { "props" };
            writer.Add(std::move(asset), { 'x' });
        }
        const std::filesystem::path folder = dataFolder / "content";
        std::filesystem::create_directories(folder);
        const std::vector<std::uint8_t> bytes = writer.Finish();
        std::ofstream(folder / "test.bundle", std::ios::binary) << std::string(bytes.begin(), bytes.end());
        std::ofstream(folder / "catalogue.json") << R"({ "bundles": [ "test.bundle" ] })";

        AppOptions options = app->Options();
        options.contentFolder = folder;
        Run(options);
    }
    bool StepUntilDone(const AssetLoad& load)
    {
        return app->StepUntil([&] { return load.IsDone(); }, 5);
    }
};

TEST_F(AssetsTest, LoadsEndInALaterFrameEvenWhenTheyFailOrTheAssetIsThere)
{
    std::vector<std::string> ended;
    const auto notice = [&](const AssetLoad& load) {
        ended.push_back(load.Address() + (load.Succeeded() ? " yes" : " no"));
    };
    const Ref<Texture> boat = Assets::LoadNow<Texture>("boat");
    std::vector<AssetLoad> loads;
    for (const char* name : { "boat", "View", "Broken", "missing" }) {
        const AssetType type = loads.empty() ? AssetType::Texture : AssetType::Template;
        loads.push_back(Assets::Load(name, type));
        loads.back().OnEnd(notice);
        EXPECT_FALSE(loads.back().IsDone());
    }
    const AssetGroup all(loads);
    EXPECT_TRUE(app->StepUntil([&] { return all.IsDone(); }, 5));
    std::sort(ended.begin(), ended.end());
    EXPECT_EQ(ended, (std::vector<std::string> { "Broken no", "View yes", "boat yes", "missing no" }));
    EXPECT_EQ(loads[0].Get<Texture>(), boat);
    EXPECT_EQ(TakeComplaints().size(), 2);

    loads[0].OnEnd(notice); // too late for the end itself
    EXPECT_EQ(ended.size(), 4);
    Step();
    EXPECT_EQ(ended.back(), "boat yes");
}

TEST_F(AssetsTest, BlockingLoadsOvertakeQuietOnes)
{
    LoadHooks::Hold("boat");
    const AssetLoad load = Assets::Load<Sprite>("boat");
    Step(10);
    EXPECT_FALSE(load.IsDone());
    const Ref<Sprite> boat = Assets::LoadNow<Sprite>("boat");
    EXPECT_EQ(boat->Size(), Vector2(0.04f, 0.04f));
    LoadHooks::Clear("boat");
    EXPECT_TRUE(StepUntilDone(load));
    EXPECT_EQ(load.Get<Sprite>(), boat);
}

TEST_F(AssetsTest, HooksDelayAndBreakSingleLoads)
{
    LoadHooks::Delay("boat", 2);
    LoadHooks::Fail("View");
    const AssetLoad slow = Assets::Load<Texture>("boat"), broken = Assets::Load<Template>("View");
    EXPECT_TRUE(StepUntilDone(broken));
    EXPECT_FALSE(broken.Succeeded());
    EXPECT_FALSE(slow.IsDone());
    EXPECT_TRUE(StepUntilDone(slow));
    EXPECT_TRUE(slow.Succeeded());
    EXPECT_GE(Clock::Time(), 2);
    EXPECT_EQ(TakeComplaints().size(), 1);
}

TEST_F(AssetsTest, OnlyWhatIsHeldSurvivesARelease)
{
    AssetLoad load = Assets::Load<Sprite>("boat");
    ASSERT_TRUE(StepUntilDone(load));
    const Texture* texture = load.Get<Sprite>()->GetTexture().Get();
    Assets::ReleaseUnused();
    EXPECT_EQ(load.Get<Sprite>()->GetTexture().Get(), texture);

    const std::weak_ptr<int> none;
    bool isGone = false;
    struct Witness : Asset {
        explicit Witness(bool& isGone) : isGone(isGone) { }
        ~Witness() override { isGone = true; }
        bool& isGone;
    };
    KeepAsset(std::make_unique<Witness>(isGone));
    load.Release();
    EXPECT_FALSE(load.Succeeded());
    Assets::ReleaseUnused();
    EXPECT_TRUE(isGone);
    EXPECT_TRUE(Assets::LoadNow<Sprite>("boat")->GetTexture()); // and it can be loaded again
}

/// A copy must not have to wait for the pictures it shows.
TEST_F(AssetsTest, TemplatesBringTheirPicturesAlong)
{
    const AssetLoad load = Assets::Load<Template>("View");
    ASSERT_TRUE(StepUntilDone(load));
    Assets::ReleaseUnused();
    LoadHooks::SkipPictures(); // whatever is decoded from now on is a single pixel
    EXPECT_EQ(Assets::LoadNow<Texture>("boat")->Width(), 4);
}

TEST_F(AssetsTest, ListsAndLoadsByLabel)
{
    EXPECT_EQ(
        Assets::List(AssetType::Text, { "other", "props" }), (std::vector<std::string> { "Props/coin", "Props/hint" }));
    EXPECT_TRUE(Assets::List(AssetType::Sprite, { "props" }).empty());
    const AssetGroup group = Assets::LoadAll<TextAsset>({ "props" });
    EXPECT_TRUE(app->StepUntil([&] { return group.IsDone(); }, 5));
    EXPECT_EQ(group.Loads().size(), 2);
    EXPECT_EQ(Assets::PackagedText("build_info"), "7");
    EXPECT_EQ(Assets::PackagedText("Build_info"), std::nullopt);
}

class ShippedAssetsTest : public test::AppTest { };

TEST_F(ShippedAssetsTest, TheThemeNamesColours)
{
    EXPECT_EQ(Theme::FindColor("white"), Color());
    EXPECT_EQ(Theme::FindColor("no such colour"), std::nullopt);
    EXPECT_TRUE(Theme::TextStyle("title").IsObject());
    EXPECT_TRUE(Theme::TextStyle("no such style").IsNull());
}

} // namespace
} // namespace engine
