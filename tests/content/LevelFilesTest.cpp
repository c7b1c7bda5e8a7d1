#include "content/AssetBundleMgr.h"
#include "content/ChallengeLevelResourceData.h"
#include "content/ContentTest.h"
#include "content/DownloadCache.h"
#include "content/HTXOR.h"
#include "content/PackageConfig.h"
#include "content/ResourceSubstitutionManager.h"
#include "content/TypesMapConfig.h"
#include "content/WhereIsAssetAndCard.h"
#include "contentpack/NetworkFolder.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameDefine.h"
#include "data/NativeDataManager.h"
#include "engine/json/JsonConvert.h"
#include "engine/render/Texture.h"

#include <cstring>
#include <set>

using namespace vistoro;
using namespace vistoro::test;

namespace {

constexpr const char* SmallLevel = R"({ "findItem": [{ "ID": "duck-1" }] })";

class LevelFilesTest : public ContentTest {
protected:
    static ResourceSubstitutionManager& Registry() { return ResourceSubstitutionManager::Instance(); }
    void ServeMap() const
    {
        for (const char* folder : { "base/map", "base/scene", "find_it", "coin" }) {
            Serve(std::string("assets/release/android/") + folder + "/a", BundleText("a"));
        }
        Serve("assets/release/android/find_it/a.json", SmallLevel);
        Serve("assets/main_thumbnail_bundle/Android/a.bundle", std::string(32, 0) + BundleText("thumbnail"));
    }
    void WriteCached(const std::string& path, const std::string& text = "old") const
    {
        engine::Files::Write(Cached(path), text);
    }
    std::string CachedNames(const std::string& map) const
    {
        std::string names;
        for (const std::string& file : engine::Files::ListFiles(Cached(map))) {
            names += std::filesystem::path(file).filename().string() + " ";
        }
        return names;
    }
    /// Loads one level bundle; what the callbacks say.
    std::string Load(const std::string& path)
    {
        std::string result;
        AssetBundleMgr::UnloadAllAssetBundles();
        AssetBundleMgr::LoadAssetBundleAsync({ { "one", path } }, { [&](const AssetBundleMgr::Bundles& bundles) {
            result = bundles.at("one")->Find<engine::TextAsset>("text")->Text();
        } },
            { [&](const std::string& error) { result = error; } });
        app->StepUntil([&] { return !result.empty(); });
        return result;
    }
};

} // namespace

TEST_F(LevelFilesTest, ANewGenerationReplacesTheOldOne)
{
    Begin();
    for (const char* name :
        { "MapAsset", "MapAsset_11", "MapAsset_12", "MapAssetExtra_11", "x_MapAsset_11", "Balloon_1_ocean.bundle" }) {
        WriteCached(std::string("m/StorageResources/") + name);
    }
    LevelIndependentAssets file("m", "MapAsset", {});
    file.Init("u", "12");
    file.Init("u", "13"); // only the first counts
    EXPECT_TRUE(file.IsAvailable());
    EXPECT_EQ(CachedNames("m"), "Balloon_1_ocean.bundle MapAssetExtra_11 MapAsset_12 x_MapAsset_11 ");

    LevelIndependentAssets thumbnail("m", "Balloon_1_ocean.bundle", {});
    thumbnail.Init("u", "");
    EXPECT_TRUE(thumbnail.IsAvailable());
    thumbnail.TryDelFile();
    EXPECT_FALSE(thumbnail.IsAvailable());
    TakeComplaints();
}

TEST_F(LevelFilesTest, NamesFromOutsideNeverReachOtherFiles)
{
    Begin();
    const std::pair<const char*, const char*> names[] = { { "..", "x" }, { "../../PlayerData", "x" },
        { "m", "../../../../PlayerData/x" }, { "/etc", "../../../../../../../etc/x" } };
    WriteData("PlayerData/x", "progress");
    for (const auto& [map, asset] : names) {
        LevelIndependentAssets file(map, asset, {});
        file.Init("https://content.vistoro.example/x", "../../../../PlayerData/x");
        file.TryDownLoad();
        file.TryDelFile();
        EXPECT_FALSE(file.IsAvailable()) << map;
        EXPECT_TRUE(Complained("no place for downloads")) << map;
    }
    DownloadCache::Delete((dataFolder / "PlayerData/x").string());
    DownloadCache::Delete(Cached("../PlayerData/x"));
    EXPECT_EQ(ReadData("PlayerData/x"), "progress");
    EXPECT_TRUE(NetworkTools::DictionaryTasks().empty());
    TakeComplaints();
}

TEST_F(LevelFilesTest, AMapIsDownloadedAndModesShareItsFiles)
{
    BeginOnline();
    const auto map = Registry().GetMapAsset("a");
    const auto coins = Registry().GetCoinLevel("a");
    ASSERT_TRUE(map && coins);
    EXPECT_FALSE(map->IsAvailable());
    EXPECT_EQ(&map->CurrentMapAsset(), &coins->CurrentMapAsset());

    ServeMap();
    main->SetFault("base/map", Fault::Slow);
    int completed = 0, pictures = 0;
    map->SetDownLoadAllAssetComplete([&] { completed += 10; });
    map->SetDownLoadAllAssetComplete([&] { ++completed; }); // takes the place of the first
    for (int i = 0; i < 2; ++i) {
        map->GetThumbnailAsset([&](const engine::Ref<engine::Texture>& picture, const std::string& id) {
            EXPECT_EQ(picture->Width(), 2);
            EXPECT_EQ(id, "a.bundle");
            ++pictures;
        });
    }
    map->TryDownLoadAssets(true);
    coins->TryDownLoad();
    float last = 0;
    EXPECT_TRUE(app->StepUntil([&] {
        EXPECT_GE(map->DownLoadProgress(), last);
        last = map->DownLoadProgress();
        return coins->IsAvailable() && map->IsAvailable();
    }));
    Step(5);
    EXPECT_EQ(last, 1);
    EXPECT_EQ(completed, 1);
    EXPECT_EQ(pictures, 2);

    // What is there is neither asked for again nor lost to another mode.
    const std::size_t requests = main->Requests().size();
    map->TryDownLoadAssets();
    coins->CoinAdapterAsset().TryDelFile();
    Step(10);
    EXPECT_EQ(main->Requests().size(), requests);
    EXPECT_TRUE(map->IsAvailable());
    EXPECT_FALSE(coins->IsAvailable());

    // Pictures that were unloaded come back from the cache.
    GameAssetMgr::Instance()->UnloadAllABAssets();
    map->GetThumbnailAsset([&](const auto& picture, const auto&) { pictures += picture ? 1 : 0; });
    EXPECT_TRUE(app->StepUntil([&] { return pictures == 3; }));

    // Whoever got a picture isn't called again when the file comes anew.
    map->CurrentThumbnailAsset().TryDelFile();
    map->CurrentThumbnailAsset().TryDownLoad();
    EXPECT_TRUE(app->StepUntil([&] { return map->IsAvailable(); }));
    Step(5);
    EXPECT_EQ(pictures, 3);

    // After an open that failed the level comes anew, but not its thumbnail.
    map->DeleteLevelFiles();
    EXPECT_EQ(CachedNames("a"), "a.bundle ");
    TakeComplaints();
}

TEST_F(LevelFilesTest, OneWrongByteCostsATry)
{
    BeginOnline();
    ServeMap();
    main->SetFault("", Fault::Damaged);
    const auto map = Registry().GetMapAsset("a");
    map->TryDownLoadAssets();
    EXPECT_TRUE(app->StepUntil([&] { return map->IsAvailable(); }));
    EXPECT_EQ(engine::Files::ReadText(map->CurrentMapAsset().UsablePath()), BundleText("a"));
    EXPECT_EQ(engine::Files::ReadText(map->CurrentTreasurePosAsset().UsablePath()), SmallLevel);

    // A sound answer to another question is no level either.
    map->DeleteLevelFiles();
    Serve("assets/release/android/find_it/a.json", R"({ "error": "busy" })");
    map->TryDownLoadAssets();
    Step(5);
    EXPECT_TRUE(app->StepUntil([] { return NetworkTools::DowingTasks().empty(); }));
    EXPECT_FALSE(map->CurrentTreasurePosAsset().IsAvailable());

    map->DeleteLevelFiles();
    fallback->SetFault("", Fault::Damaged);
    map->TryDownLoadAssets();
    Step(5);
    EXPECT_TRUE(app->StepUntil([] { return NetworkTools::DowingTasks().empty(); }));
    EXPECT_EQ(CachedNames("a"), "a.bundle ");
    TakeComplaints();
}

/// Each answer costs the whole file, which may be large, and a player may wait for it for long.
TEST_F(LevelFilesTest, AFileThatIsDamagedAtTheServerIsTriedSeldomUntilItIsRepaired)
{
    BeginOnline();
    ServeMap();
    main->SetFault("base/map", Fault::Damaged);
    fallback->SetFault("base/map", Fault::Damaged);
    const auto map = Registry().GetMapAsset("a");
    const auto waitFor = [&](int minutes) {
        for (int i = 0; i < 4 * minutes; ++i) {
            map->TryDownLoadAssets();
            if (app->StepUntil([&] { return map->IsAvailable(); }, 15)) {
                return true;
            }
            map->TryCancelDownload(); // the player leaves, and comes back
        }
        return false;
    };
    const auto answers = [&] {
        const auto isMap = [](const std::string& path) { return path.find("base/map") != path.npos; };
        const auto atMain = main->Requests(), atFallback = fallback->Requests();
        return std::ranges::count_if(atMain, isMap) + std::ranges::count_if(atFallback, isMap);
    };
    EXPECT_FALSE(waitFor(60));
    EXPECT_LE(answers(), 6);
    fallback->SetFault("base/map", Fault::None); // one of them is enough
    EXPECT_TRUE(waitFor(25));
    map->DeleteLevelFiles();
    EXPECT_TRUE(waitFor(1));

    map->DeleteLevelFiles();
    fallback->SetFault("base/map", Fault::CutOff); // for a moment
    map->TryDownLoadAssets();
    Step(5);
    EXPECT_TRUE(app->StepUntil([] { return NetworkTools::DowingTasks().empty(); }));
    fallback->SetFault("base/map", Fault::None);
    EXPECT_TRUE(waitFor(1));
    TakeComplaints();
}

/// As from a server that is too busy to set a status. Such an answer is cheap, and says nothing of the file.
TEST_F(LevelFilesTest, NonsenseKeepsNobodyWaitingWhenTheServerIsBack)
{
    BeginOnline();
    ServeMap();
    const std::string thumbnail = "assets/main_thumbnail_bundle/Android/a.bundle";
    const std::string picture = engine::Files::ReadText(Network(thumbnail));
    Serve(thumbnail, R"({ "error": "busy" })");
    bool isShown = false;
    Registry().GetMapAsset("a")->GetThumbnailAsset([&](const auto& texture, const auto&) { isShown = bool(texture); });
    EXPECT_FALSE(app->StepUntil([&] { return isShown; }, 600));
    Serve(thumbnail, picture);
    EXPECT_TRUE(app->StepUntil([&] { return isShown; }, 35));
    TakeComplaints();
}

TEST_F(LevelFilesTest, APictureThatSomebodyWaitsForComesWhenTheServerIsBack)
{
    BeginOnline();
    ServeMap();
    main->SetFault("", Fault::NotFound);
    fallback->SetFault("", Fault::NotFound);
    bool isShown = false;
    for (int look = 0; look < 10; ++look) { // who comes back often doesn't make it ask more often for ever
        Registry().GetMapAsset("a")->GetThumbnailAsset(
            [&](const auto& picture, const auto&) { isShown = bool(picture); });
        Step(40);
    }
    EXPECT_FALSE(app->StepUntil([&] { return isShown; }, 70)); // by now it asks less often
    const std::size_t requests = main->Requests().size();
    EXPECT_FALSE(app->StepUntil([&] { return isShown; }, 65));
    EXPECT_LE(main->Requests().size(), requests + 3);
    main->SetFault("", Fault::None);
    EXPECT_TRUE(app->StepUntil([&] { return isShown; }, 35));
    TakeComplaints();
}

TEST_F(LevelFilesTest, APictureComesAnewEachTimeThatItsFileIsDamaged)
{
    BeginOnline();
    const auto image = engine::Pixels { 2, 2, std::vector<std::uint8_t>(16, 200) }.EncodePng();
    Serve("files/Bundle", std::string(32, 0) + BundleText("thumbnail"));
    Serve("files/PlainImage", { image.begin(), image.end() });
    for (const auto format : { AssetPicture::Format::Bundle, AssetPicture::Format::PlainImage }) {
        const std::string name = format == AssetPicture::Format::Bundle ? "Bundle" : "PlainImage";
        LevelIndependentAssets file("m", name, {});
        file.Init(main->Address() + "files/" + name, "");
        AssetPicture picture(&file, "one", format);
        for (const char* damage : { "", "damaged", "again" }) {
            WriteCached("m/StorageResources/" + name, damage);
            bool isShown = false;
            picture.Get([&](const auto& texture, const auto&) { isShown = texture->Width() == 2; });
            EXPECT_TRUE(app->StepUntil([&] { return isShown; })) << name << " " << damage;
            GameAssetMgr::Instance()->UnloadAllABAssets();
            GameAssetMgr::Instance()->UnloadAllTexture2D();
        }
    }
    TakeComplaints();
}

TEST_F(LevelFilesTest, AScreenThatOpensAgainAtOnceGetsItsPictures)
{
    Begin();
    WriteCached("m/StorageResources/f", std::string(32, 0) + BundleText("thumbnail"));
    LevelIndependentAssets file("m", "f", {});
    file.Init("u", "");
    AssetPicture picture(&file, "one");
    bool isShown = false;
    picture.Get({});
    picture.Unload(); // nobody wants it any more
    Step(30);
    picture.Get({});
    GameAssetMgr::Instance()->UnloadAssetBundleByCategory("one"); // the screen closes
    picture.Get([&](const auto& texture, const auto&) { isShown = bool(texture); });
    EXPECT_TRUE(app->StepUntil([&] { return isShown; }, 5));
    TakeComplaints();
}

TEST_F(LevelFilesTest, AGameThatEndsInTheMiddleGoesOnWithWhatHasArrived)
{
    BeginOnline();
    ServeMap();
    main->SetFault("base/map", Fault::Slow);
    const auto isHalfThere = [] {
        const auto map = Registry().GetMapAsset("a");
        return map->CurrentMapAsset().DownLoadProgress() > 0 && map->CurrentSceneAsset().IsAvailable();
    };
    Registry().GetMapAsset("a")->TryDownLoadAssets(true);
    EXPECT_TRUE(app->StepUntil(isHalfThere));

    BeginOnline();
    const auto map = Registry().GetMapAsset("a");
    EXPECT_FALSE(map->CurrentMapAsset().IsAvailable());
    EXPECT_TRUE(map->CurrentSceneAsset().IsAvailable());
    main->SetFault("base/map", Fault::None);
    map->TryDownLoadAssets();
    EXPECT_TRUE(app->StepUntil([&] { return map->IsAvailable(); }));
    TakeComplaints();
}

TEST_F(LevelFilesTest, DamagedLevelBundlesAreDeletedAndShippedOnesStay)
{
    Begin();
    const std::string bundle = BundleText("b");
    std::vector<std::uint8_t> bytes(bundle.begin(), bundle.end());
    const auto scrambled = *HTXOR::Encrypt(bytes, HTXOR::HKey(), HTXOR::TKey());
    EXPECT_NE(HTXOR::HKey(), 0);
    EXPECT_NE(scrambled, bytes);
    const std::string marked = std::string(4, 0) + std::string(scrambled.begin(), scrambled.end());
    std::string hole = bundle;
    hole[hole.find("Text/text") + std::strlen("Text/text") + 2] ^= 1; // in the packed "hello"
    const struct {
        std::string content;
        const char* result;
    } cases[] = { { bundle, "hello" }, { marked, "hello" }, { hole, "Failed load AssetBundle!one" }, { "", "数据异常" },
        { std::string(3, 0), "数据异常" }, { std::string(23, 0), "数据异常" },
        { "<html>Log in</html>", "Failed load AssetBundle!one" },
        { bundle.substr(0, bundle.size() / 2), "Failed load AssetBundle!one" } };
    for (const auto& [content, result] : cases) {
        WriteCached("m/StorageResources/f", content);
        EXPECT_EQ(Load(Cached("m/StorageResources/f")), result);
        EXPECT_EQ(engine::Files::Exists(Cached("m/StorageResources/f")), std::string(result) == "hello") << result;
    }
    // One that can't be opened and one with a hole: both go, so that both come anew at once.
    WriteCached("m/StorageResources/a", "damaged");
    WriteCached("m/StorageResources/b", hole);
    WriteCached("m/StorageResources/c", bundle);
    AssetBundleMgr::UnloadAllAssetBundles();
    bool hasFailed = false;
    AssetBundleMgr::LoadAssetBundleAsync(
        { { "a", Cached("m/StorageResources/a") }, { "b", Cached("m/StorageResources/b") },
            { "c", Cached("m/StorageResources/c") } },
        {}, { [&](const std::string&) { hasFailed = true; } });
    EXPECT_TRUE(app->StepUntil([&] { return hasFailed; }));
    EXPECT_EQ(CachedNames("m"), "c ");
    WriteData("Shipped/f", "damaged");
    EXPECT_NE(Load((dataFolder / "Shipped/f").string()), "hello");
    EXPECT_EQ(ReadData("Shipped/f"), "damaged");
    TakeComplaints();
}

TEST_F(LevelFilesTest, ALevelThatIsLeftWhileItLoadsDoesNotDisturbTheNext)
{
    Begin();
    WriteCached("m/StorageResources/f", BundleText("b"));
    const std::string path = Cached("m/StorageResources/f");
    int left = 0;
    AssetBundleMgr::LoadAssetBundleAsync({ { "one", path }, { "two", path } },
        { [&](const AssetBundleMgr::Bundles&) { ++left; } }, { [&](const std::string&) { ++left; } });
    EXPECT_EQ(Load(path), "hello");
    Step(20);
    EXPECT_EQ(left, 0);
    AssetBundleMgr::UnloadAllAssetBundles();
}

TEST_F(LevelFilesTest, PicturesAreLoadedOnceForEachCategory)
{
    Begin();
    const auto manager = GameAssetMgr::Instance();
    const auto image = engine::Pixels { 3, 3, std::vector<std::uint8_t>(36, 100) }.EncodePng();
    const std::string path = Cached("m/card");
    engine::Files::Write(path, image);
    const auto texture = manager->GetOrLoadTexture2D("one", path);
    EXPECT_EQ(texture->Width(), 3);
    EXPECT_EQ(manager->GetOrLoadTexture2D("one", path), texture);
    EXPECT_NE(manager->GetOrLoadTexture2D("two", path), texture);
    manager->UnloadAllTexture2D();
    EXPECT_FALSE(texture);

    WriteCached("m/card", "no picture");
    EXPECT_FALSE(manager->GetOrLoadTexture2D("one", path));
    EXPECT_FALSE(engine::Files::Exists(path));

    WriteCached("m/t.bundle", std::string(32, 0) + BundleText("t"));
    const auto bundle = manager->LoadAssetBundle("one", Cached("m/t.bundle"), 32);
    EXPECT_TRUE(GameAssetMgr::LoadAssetBundleThumbnail(bundle));
    EXPECT_EQ(manager->LoadAssetBundle("one", Cached("m/t.bundle"), 32), bundle);
    manager->UnloadAssetBundleByCategory("one");
    EXPECT_FALSE(bundle);

    const auto empty = engine::BundleWriter("no picture").Finish();
    WriteCached("m/t.bundle", std::string(32, 0) + std::string(empty.begin(), empty.end()));
    EXPECT_FALSE(manager->LoadPicture("one", Cached("m/t.bundle")));
    EXPECT_FALSE(engine::Files::Exists(Cached("m/t.bundle")));

    EXPECT_TRUE(manager->LoadAsset<engine::Sprite>("Props/coin"));
    EXPECT_TRUE(manager->LoadAsset<engine::Texture>("Props/coin"));
    TakeComplaints();
}

TEST_F(LevelFilesTest, WhereIsLevelsComeInTurnWithTheNextOnePrepared)
{
    freeMaps.clear(); // the shipped lists
    Begin();
    const auto& levels = AllConfigManager::whereIsTypesLevelConfig()->allLevel;
    ASSERT_GE(levels.size(), 2u);
    for (std::size_t i = 0; i < levels.size() + 1; ++i) {
        const auto level = WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard();
        ASSERT_NE(level, nullptr);
        EXPECT_EQ(level->WhereIsAsset->MapId(), levels[i % levels.size()].mapID);
    }
    TakeComplaints();
}

/// Each day uses up several turns, since the screens before and after a level prepare others: from a list
/// of six or eight levels the same few would come for ever.
TEST_F(LevelFilesTest, OneWhereIsLevelADayBringsThemAll)
{
    freeMaps.clear(); // the shipped lists
    std::set<std::string> played;
    std::size_t all = 1;
    for (std::size_t day = 0; day < all; ++day) {
        Begin();
        all = AllConfigManager::whereIsTypesLevelConfig()->allLevel.size();
        played.insert(WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard()->WhereIsAsset->MapId());
        WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard(); // offered when it is passed
        WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard(); // and at home
    }
    EXPECT_EQ(played.size(), all);
    TakeComplaints();
}

TEST_F(LevelFilesTest, EverythingOnTheListsHasFiles)
{
    freeMaps.clear();
    Begin();
    const auto novice = Registry().GetMapAsset(PackageConfig::NoviceMapID());
    EXPECT_TRUE(novice->IsAvailable());
    EXPECT_EQ(novice->DownLoadProgress(), 1);
    EXPECT_TRUE(Registry().GetMatchAsset(PackageConfig::NoviceMapID())->IsAvailable());
    EXPECT_FALSE(Registry().GetCoinLevel(PackageConfig::NoviceMapID())->IsAvailable());
    EXPECT_FALSE(Registry().GetMapAsset("nowhere"));
    EXPECT_TRUE(Complained("nowhere"));
    for (const ChallengeTypeLevel& type : AllConfigManager::challengeTypesLevelConfig()->allTypeBalloonLevels) {
        for (int i = 0; i < std::ssize(type.Levels); ++i) {
            const auto level = ChallengeLevelResourceData::GetChallengeLevelResourceData(type.ChallengeType, i);
            ASSERT_TRUE(level);
            EXPECT_TRUE(level->ChallengeLevelResourceConfig()) << level->LevelID();
        }
    }
    EXPECT_FALSE(ChallengeLevelResourceData::GetChallengeLevelResourceData(ChallengeType::Balloon, 999));
    TakeComplaints();
}

TEST_F(LevelFilesTest, CardsHaveTheirPicturesBeforeAnythingIsDownloaded)
{
    freeMaps.clear(); // the shipped lists
    Begin();
    for (const LevelData& level : AllConfigManager::NormalAndPremiumConfige()->LevelsData()) {
        const auto map = Registry().GetMapAsset(level.map_id);
        for (int visit = 0; visit < 2; ++visit) {
            engine::Ref<engine::Texture> shown;
            map->GetThumbnailAsset([&](const engine::Ref<engine::Texture>& picture, const auto&) { shown = picture; });
            EXPECT_TRUE(app->StepUntil([&] { return static_cast<bool>(shown); })) << level.map_id;
            GameAssetMgr::Instance()->UnloadAllTexture2D(); // a level begins
            EXPECT_FALSE(shown) << level.map_id;
        }
    }
    LevelIndependentAssets changed("ocean", "ocean.bundle", {});
    changed.Init("https://content.vistoro.example/ocean-2.bundle", "");
    EXPECT_FALSE(changed.IsAvailable());
    TakeComplaints();
}

TEST_F(LevelFilesTest, LevelsWithoutTheirMapWaitForIt)
{
    engine::Json data = engine::Json::Object();
    data.Set("normalData", MapList({ "a" }));
    data.Set("challengeData",
        R"({ "allTypeBalloonLevels": [{ "ChallengeType": 1, "Levels": [{ "map_id": "z", "level_id": "1_z" }] }] })");
    data.Set("whereIsData", R"({ "allLevel": [] })");
    freeMaps.clear();
    WriteData("NativeData/new_release.json", data.Print());
    Begin();
    EXPECT_EQ(WhereIsAssetAndCard::GetRandomWhereIsAssetAndCard(), nullptr);

    const auto first = [] {
        return ChallengeLevelResourceData::GetChallengeLevelResourceData(ChallengeType::Balloon, 0);
    };
    EXPECT_FALSE(first());

    data.Set("normalData", MapList({ "z" }));
    WriteData("NativeData/new_release.json", data.Print());
    Await(AllConfigManager::LoadData());
    ASSERT_TRUE(first());
    EXPECT_TRUE(NetworkTools::DictionaryTasks().empty());
    first()->TryDownLoad();
    EXPECT_FALSE(NetworkTools::DictionaryTasks().empty());
    TakeComplaints();
}

TEST_F(LevelFilesTest, TheContentServerTellsOfNewLevelLists)
{
    BeginOnline();
    const std::filesystem::path lists = dataFolder / "lists";
    const auto isFetched = [&](const std::string& map) {
        engine::Files::Write((lists / "normal").string(), MapList({ map }));
        contentpack::WriteLevelLists(lists, Network(""));
        const auto values = engine::Json::Parse(engine::Files::ReadText(Network("remote_values.json")));
        TypesMapConfig section;
        engine::ReadObject(section.SectionType(), &section, engine::Json::Parse(values[section.remoteKey()].ToText()),
            { engine::JsonFlavour::Compact, nullptr });
        bool isHere = false;
        section.ConfigUpdate([&] { isHere = true; });
        app->StepUntil([&] { return isHere; });
        Await(AllConfigManager::LoadData());
        return isHere && AllConfigManager::NormalConfige()->LevelsData().at(0).map_id == map;
    };
    engine::Files::Write((lists / "premium").string(), MapList({ "p" }));
    for (const char* name : { "Challenge", "Events", "WhereIs" }) {
        engine::Files::Write((lists / name).string(), "{}");
    }
    EXPECT_TRUE(isFetched("first"));
    EXPECT_TRUE(isFetched("second"));
    TakeComplaints();
}

TEST_F(LevelFilesTest, TheNextMapIsFetchedWhileThePlayerIsDeepInThisOne)
{
    Begin();
    const auto queued = [] {
        std::string names;
        while (const auto task = NetworkTools::GetTask()) {
            names += task->TaskID() + " ";
        }
        return names;
    };
    EventMgr::Instance().Raise(EventCacheNextMap(ELevelType::Match, "a"));
    EXPECT_EQ(queued(), "");
    Registry().Touch();
    EventMgr::Instance().Raise(EventCacheNextMap(ELevelType::Find_It, "a"));
    EXPECT_EQ(queued(),
        "b-MapAsset b-SceneAsset b-AdapterAsset b-TreasurePosAsset.json b-b.bundle "
        "a-MapAsset a-SceneAsset a-AdapterAssetMatch a-TreasurePosAssetMatch.json a-a_coin.ab ");
    EventMgr::Instance().Raise(EventCacheNextMap(ELevelType::Find_It, "e")); // the last one
    EXPECT_TRUE(queued().starts_with("e-MapAsset"));

    Registry().GetMapAsset("c")->TryDownLoadAssets();
    Registry().GetMapAsset("d")->GetThumbnailAsset([](const engine::Ref<engine::Texture>&, const std::string&) {});
    EXPECT_TRUE(queued().starts_with("d-d.bundle c-MapAsset")) << "what the player looks at comes first";
}

TEST_F(LevelFilesTest, AFullDiskCostsTheFilesOfMapsLeftFarBehind)
{
    const std::vector<std::string> maps { "m0", "m1", "m2", "m3", "m4", "m5", "m6", "m7", "m8", "m9", "m10", "m11",
        "m12" };
    engine::Json data = engine::Json::Object();
    data.Set("normalData", MapList(maps));
    data.Set("whereIsData", R"({ "allLevel": [{ "mapID": "m1" }] })");
    freeMaps.clear();
    WriteData("NativeData/new_release.json", data.Print());
    Begin();
    for (std::size_t i = 0; i < 12; ++i) { // two of them are more than ten places behind
        Change([&](PlayerData& player) { player.PassMap(ELevelType::Find_It, maps[i]); });
    }
    for (const char* map : { "m0", "m1", "m2" }) {
        for (const char* file : { "MapAsset", "AdapterAssetMatch", "picture_x.bundle" }) {
            WriteCached(std::string(map) + "/StorageResources/" + file);
        }
    }
    Registry().ClearResource();
    EXPECT_EQ(CachedNames("m0"), "picture_x.bundle ");
    EXPECT_EQ(CachedNames("m1"), "MapAsset picture_x.bundle "); // another mode is played there
    EXPECT_EQ(CachedNames("m2"), "AdapterAssetMatch MapAsset picture_x.bundle ");
    TakeComplaints();
}

TEST_F(LevelFilesTest, TheEventLevelsOfADayShareTheirAdapter)
{
    engine::Json data = engine::Json::Parse(Lists());
    data.Set("eventsData",
        R"({ "url_base": "https://content.vistoro.example", "adapter_dir": "assets/{platform}/events" })");
    freeMaps.clear();
    WriteData("NativeData/new_release.json", data.Print());
    Begin();
    EXPECT_FALSE(Registry().GetEventsAsset());
    EXPECT_FALSE(Registry().IsEventsAssetReady());
    Await(AllConfigManager::LoadEvents());
    const std::vector<EventLevelData> today { { "a", "a1", { "first", "", "" } }, { "b", "b1", { "second", "", "" } },
        { "nowhere", "n1", {} } };
    Registry().SetEventsAsset("Pirates", today);
    EXPECT_TRUE(Complained("event 配置可能存在问题"));
    const auto events = Registry().GetEventsAsset();
    ASSERT_EQ(events->EventsMapAssets().size(), 2u);
    const auto file = Registry().GetLevelIndependentAssets("Events", "Pirates_AdapterAsset");
    EXPECT_EQ(file->Url(), "https://content.vistoro.example/assets/android/events/first");
    EXPECT_EQ(file->Priority(), NetworkTools::NormalPriority);
    EXPECT_FALSE(Registry().IsEventsAssetReady());

    // Each look at the set queues what it lacks.
    file->TryCancelDownload();
    const auto isQueued = [] { return !NetworkTools::DictionaryTasks().at(NetworkTools::NormalPriority).empty(); };
    EXPECT_FALSE(isQueued());
    EXPECT_EQ(Registry().GetEventsAsset(), events);
    EXPECT_TRUE(isQueued());

    // Who waits for the day's levels hears of them, also when their set was made anew.
    int completed = 0;
    events->SetAssetSaveCompleteAction([&] { ++completed; });
    Registry().SetEventsAsset("Pirates", { today[1], today[0] });
    for (const auto& map : Registry().GetEventsAsset()->EventsMapAssets()) {
        for (const auto* each : { &map->CurrentMapAsset(), &map->CurrentSceneAsset(), &map->CurrentAdapterAsset() }) {
            engine::Files::Write(each->LocalPath(), "x");
        }
    }
    file->OnAssetSaveComplete();
    EXPECT_EQ(completed, 2);
    EXPECT_TRUE(Registry().IsEventsAssetReady());

    Registry().SetEventsAsset("Pirates", {});
    EXPECT_FALSE(Registry().IsEventsAssetReady()) << "there is nothing to play";
    TakeComplaints();
}
