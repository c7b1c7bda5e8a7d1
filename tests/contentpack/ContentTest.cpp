#include "contentpack/Content.h"
#include "contentpack/ContentCheck.h"

#include "engine/app/App.h"
#include "engine/app/EngineTypes.h"
#include "engine/assets/Assets.h"
#include "engine/render/Look.h"
#include "engine/render/Texture.h"
#include "engine/types/Failure.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <fstream>

namespace contentpack {
namespace {

namespace fs = std::filesystem;
using engine::Assets;
using engine::AssetType;

/// Packs a small folder of sources and looks at it through the engine.
class ContentTest : public ::testing::Test {
protected:
    ContentTest()
    {
        std::string pattern = (fs::temp_directory_path() / "vistoro-content-XXXXXX").string();
        folder = mkdtemp(pattern.data());
        engine::RegisterEngineTypes();
        Write("theme.json", R"({ "colors": { "ink": "#000000" }, "textStyles": {} })");
        Write("texts/en.json", R"({ "yes": "Yes" })");
    }
    ~ContentTest() override
    {
        app.reset();
        fs::remove_all(folder);
    }

    void Write(const fs::path& name, const std::string& text)
    {
        const fs::path path = folder / "assets" / name;
        fs::create_directories(path.parent_path());
        std::ofstream(path) << text;
    }
    fs::path Pack()
    {
        const Cache cache(folder / "cache");
        const fs::path packed = folder / "content";
        fs::remove_all(packed);
        fs::create_directories(packed);
        Content(folder / "assets", cache).Write(packed);
        return packed;
    }
    void Open(const fs::path& content)
    {
        engine::AppOptions options;
        options.contentFolder = content;
        options.dataFolder = folder / "data";
        options.hasWindow = options.draws = false;
        app = std::make_unique<engine::App>(options);
    }

    fs::path folder;
    std::unique_ptr<engine::App> app;
};

TEST_F(ContentTest, ArtBecomesSpritesThatKeepTheirSize)
{
    Write("art/ui/frame.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="6">
        <rect x="0" width="10" height="6" fill="#FF0000" fill-opacity="0.5"/></svg>)");
    Write("art/ui/empty.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="7" height="3"/>)");
    Write("art/ui/atlas.json",
        R"({ "scale": 2, "pixelsPerUnit": 200, "sprites": { "frame": { "border": [1, 2, 3, 0], "pivot": [0, 1] } } })");
    Write("labels.json", R"({ "ui/f*": ["props", "first"] })");
    Open(Pack());

    const auto frame = Assets::LoadNow<engine::Sprite>("ui/frame"), empty = Assets::LoadNow<engine::Sprite>("ui/empty");
    EXPECT_EQ(frame->Size(), engine::Vector2(0.1f, 0.06f));
    EXPECT_EQ(frame->Border(), engine::Vector4(2, 4, 6, 0));
    EXPECT_EQ(frame->Pivot(), engine::Vector2(0, 1));
    EXPECT_EQ(empty->Area().Size(), engine::Vector2(14, 6));
    EXPECT_EQ(Assets::List(AssetType::Sprite, { "props" }), std::vector<std::string> { "ui/frame" });

    // Plain alpha, and the edge goes on beyond the sprite.
    const engine::Pixels page = frame->GetTexture()->Read();
    const auto x = static_cast<int>(frame->Area().x), y = static_cast<int>(frame->Area().y);
    for (const auto& [column, row] : { std::pair(x, y), { x - 1, y - 1 }, { x + 20, y + 12 } }) {
        const std::uint8_t* pixel = &page.rgba[static_cast<std::size_t>(row * page.width + column) * 4];
        EXPECT_EQ(pixel[0], 255);
        EXPECT_NEAR(pixel[3], 128, 1);
    }
}

TEST_F(ContentTest, FilesAreFoundByTheirPath)
{
    Write("data/LevelConfigs/free", "plain text");
    Write("data/build_info.json", R"({ "type": "nothing that the game knows" })");
    Write("templates/Views/Home.json", R"({ "name": "Home" })");
    Write("looks/Veil.json",
        R"({ "type": "Look", "kind": "Spotlight", "countsInWorldUnits": false, "values": { "_Slider": [0.7], "_Center": [1, 2] } })");
    Write("scenes/Splash.json", R"({ "objects": [] })");
    Open(Pack());
    EXPECT_EQ(Assets::PackagedText("LevelConfigs/free"), "plain text");
    EXPECT_TRUE(Assets::Has("build_info.json", AssetType::Text));
    EXPECT_TRUE(Assets::Has("texts/en", AssetType::Text));
    EXPECT_TRUE(Assets::Has("Views/Home", AssetType::Template));
    EXPECT_TRUE(Assets::Has("Splash", AssetType::Scene));

    const auto veil = Assets::LoadNow<engine::Look>("Veil");
    EXPECT_FLOAT_EQ(veil->GetFloat("_Slider"), 0.7f);
    EXPECT_EQ(veil->GetVector("_Center").y, 2);
    EXPECT_FALSE(veil->countsInWorldUnits);
}

TEST_F(ContentTest, MistakesAreNamedOnceWithFileAndLine)
{
    Write("templates/Good.json", R"({ "name": "Good", "rect": {}, "components": [
        { "type": "Label", "style": "huge" },
        { "type": "LocalizedLabel", "key": "no" },
        { "type": "Image", "sprite": "ui/lost", "color": "mud" } ] })");
    Write("templates/User.json", R"({ "name": "User", "children": [ { "include": "Good" } ] })");
    Write("scenes/Main.json", R"({ "objects": [ { "include": "Lost" } ] })");
    EXPECT_EQ(CheckContent(Pack()),
        (std::vector<std::string> {
            "assets/templates/Good.json:2: there is no text style 'huge'",
            "assets/templates/Good.json:3: there is no text 'no' in assets/texts/en.json",
            "assets/templates/Good.json:4: Image: color: There is no colour 'mud'",
            "assets/templates/Good.json:4: Image: there is nothing fitting named 'ui/lost'",
            "assets/scenes/Main.json:1: there is no template 'Lost' to include",
        }));
}

TEST_F(ContentTest, SourcesThatCannotBeUsedAreNamed)
{
    const std::pair<const char*, const char*> cases[] = {
        { "art/ui/broken.svg", "<svg" },
        { "art/ui/text.svg", "no picture at all" },
        { "art/ui/atlas.json", R"({ "sprites": { "lost": {} } })" },
        { "art/ui/atlas.json", R"({ "scael": 2 })" },
        { "templates/Broken.json", "{ \"name\": }" },
        { "sounds/broken.json", "{" },
        { "products.json", R"([ { "name": "coins", "icon": "ui/coin" } ])" },
        { "products.json", R"([ { "name": "coins", "icon": "ui/coin", "price": 1, "gvies": { "Coin": 9 } } ])" },
        { "products.json", R"([ { "name": "coins", "icon": "ui/coin", "price": 1, "gives": { "Coins": 9 } } ])" },
    };
    for (const auto& [name, text] : cases) {
        Write(name, text);
        try {
            Pack();
            ADD_FAILURE() << name << " was accepted";
        } catch (const engine::Failure& failure) {
            EXPECT_EQ(std::string(failure.what()).find("assets/" + std::string(name)), 0) << failure.what();
        }
        fs::remove(folder / "assets" / name);
    }
}

} // namespace
} // namespace contentpack
