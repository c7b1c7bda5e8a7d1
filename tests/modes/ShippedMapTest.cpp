#include "Game.h"
#include "engine/assets/Bundle.h"
#include "engine/async/Routine.h"
#include "engine/json/Json.h"
#include "engine/render/Camera.h"
#include "engine/render/Painter.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Template.h"
#include "level/InteractionItem.h"
#include "support/TestApp.h"

#include <cstdlib>

namespace vistoro {
namespace {

using engine::Bundle;
using engine::Json;
using engine::Ref;

/// The map that a new player starts with, as the build has packed it.
class ShippedMapTest : public engine::test::AppTest {
protected:
    ShippedMapTest() { RegisterGameTypes(); }

    static Ref<Bundle> Open(const std::string& name)
    {
        return Bundle::FromFile(engine::test::ContentFolder() + "/Android/hawaii/" + name);
    }
    static Json Text(const Ref<engine::Asset>& asset)
    {
        return Json::Parse(dynamic_cast<engine::TextAsset&>(*asset).Text());
    }
    static engine::Task<> Load(Ref<Bundle> bundle)
    {
        auto loading = engine::Scenes::Load(bundle, "hawaii_scene", engine::SceneMode::Additive);
        co_await loading;
    }
    Ref<engine::Scene> OpenPicture()
    {
        map = Open("MapAsset");
        scene = Open("SceneAsset");
        engine::Start(Load(scene));
        app->StepUntil([] { return engine::Scenes::Find("hawaii_scene") != nullptr; }, 20);
        const Ref<engine::Scene> loaded = engine::Scenes::Find("hawaii_scene");
        for (const Ref<engine::Object>& tile : loaded->Find("Map")->Children()) {
            tile->GetComponent<engine::SpriteRenderer>()->SetSprite(map->Find<engine::Sprite>(tile->Name()));
        }
        return loaded;
    }

    Ref<Bundle> map, scene;
};

TEST_F(ShippedMapTest, TheSceneHasItsTilesAndWhatTheLevelsLookFor)
{
    const Ref<engine::Scene> loaded = OpenPicture();
    for (const char* root :
        { "Map", "Ordinary", "BigItem", "Treasures", "RandomTreasures", "TreasuresOnWhatAnimation" }) {
        EXPECT_TRUE(loaded->Find(root)) << root;
    }
    for (const Ref<engine::Object>& rider : loaded->Find("TreasuresOnWhatAnimation")->Children()) {
        const Ref<InteractionItem> item = rider->FindComponent<InteractionItem>();
        ASSERT_TRUE(item) << rider->Name();
        EXPECT_TRUE(item->GetObject().GetComponent<engine::SpriteRenderer>()->GetSprite()) << rider->Name();
    }
    ASSERT_EQ(loaded->Find("Map")->Children().size(), 16u);
    for (const Ref<engine::Object>& tile : loaded->Find("Map")->Children()) {
        const Ref<engine::Sprite> sprite = tile->GetComponent<engine::SpriteRenderer>()->GetSprite();
        ASSERT_TRUE(sprite) << tile->Name();
        EXPECT_FLOAT_EQ(sprite->Size().x, 10.5f);
        EXPECT_FLOAT_EQ(sprite->Size().y, 17.42f);
    }
}

TEST_F(ShippedMapTest, EveryHiddenThingHasATemplateAThumbnailAndANameInAllLanguages)
{
    const Ref<Bundle> adapter = Open("AdapterAsset"), match = Open("AdapterAssetMatch");
    const auto check = [](const Ref<Bundle>& bundle, const std::string& atlas, const std::string& kind,
                           const Json& name) {
        EXPECT_TRUE(bundle->Find<engine::Template>(kind)) << kind;
        EXPECT_TRUE(bundle->Find<engine::Sprite>(atlas + "/" + kind)) << kind;
        EXPECT_EQ(name.Fields().size(), 30u) << kind;
    };
    const Json level = Text(engine::Assets::LoadNow<engine::TextAsset>("hawaii/TreasurePosAsset.json"));
    EXPECT_GT(level["findItem"].Items().size(), 125u);
    for (const auto& [kind, count] : level["findItemAndCount"].Fields()) {
        check(adapter, "ThumbnailSpriteAtlas", kind, level["ILDatas"][kind]);
    }
    const Json pairs = Text(match->Find<engine::TextAsset>("match_level_config"));
    for (const auto& [kind, name] : pairs["nameAndILData"].Fields()) {
        check(match, "TreasuresAtlas", kind, name);
        const bool isDrawn = pairs["fixedTreasures"].Find(kind) == nullptr;
        EXPECT_TRUE(isDrawn || pairs["fixedTreasures"][kind].Items().size() % 2 == 0) << kind;
    }
}

TEST_F(ShippedMapTest, HiddenThingsCanBeSeenInTheGame)
{
    Draw({ 540, 960 });
    RegisterGameTypes();
    const Ref<engine::Scene> loaded = OpenPicture();
    const Ref<Bundle> adapter = Open("AdapterAsset");
    const Ref<engine::Object> treasures = loaded->Find("Treasures");
    const Json level = Text(engine::Assets::LoadNow<engine::TextAsset>("hawaii/TreasurePosAsset.json"));
    const auto number = [](const Json& value) { return static_cast<float>(value.ToNumber()); };
    for (const Json& item : level["findItem"].Items()) {
        const Ref<engine::Object> made =
            engine::Instantiate(adapter->Find<engine::Template>(item["prefabName"].ToText()), treasures);
        made->GetTransform().SetLocalPosition({ number(item["pos"]["x"]), number(item["pos"]["y"]), 0 });
        made->GetTransform().SetLocalAngles({ 0, 0, number(item["rotat"]) });
        made->GetComponent<engine::SpriteRenderer>()->SetSortingOrder(
            static_cast<std::int32_t>(item["sortingOrder"].ToInteger()));
    }
    const Ref<engine::Object> eye = engine::Object::Create("Eye");
    eye->SetTag("MainCamera");
    const Ref<engine::Camera> camera = eye->AddComponent<engine::Camera>();
    camera->SetSize(17);
    eye->GetTransform().SetPosition({ 10.5f, 17.4f, -10 }); // the area that is open first
    Step();
    const engine::Pixels with = engine::Painter::Capture();
    treasures->SetActive(false);
    Step(1, 0);
    const engine::Pixels without = engine::Painter::Capture();

    // Far out and half covered, a thing still changes a good part of the pixels around its middle.
    int seen = 0;
    for (const Ref<engine::Object>& item : treasures->Children()) {
        const engine::Vector2 pixel = camera->WorldToScreen(item->GetTransform().Position());
        if (pixel.x < 8 || pixel.x > 532 || pixel.y < 8 || pixel.y > 952) {
            continue;
        }
        int changed = 0;
        for (int y = -7; y <= 7; ++y) {
            for (int x = -7; x <= 7; ++x) {
                const int row = with.height - 1 - static_cast<int>(pixel.y) + y, column = static_cast<int>(pixel.x) + x;
                const std::size_t at = (static_cast<std::size_t>(row) * with.width + column) * 4;
                changed += std::abs(with.rgba[at] - without.rgba[at])
                        + std::abs(with.rgba[at + 1] - without.rgba[at + 1])
                        + std::abs(with.rgba[at + 2] - without.rgba[at + 2])
                    > 60;
            }
        }
        EXPECT_GT(changed, 12) << item->Name() << " at " << pixel.x << " " << pixel.y;
        ++seen;
    }
    EXPECT_GE(seen, 20);
}

} // namespace
} // namespace vistoro
