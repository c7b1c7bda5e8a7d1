#include "contentpack/PlacePicture.h"

#include "contentpack/Cache.h"
#include "contentpack/LevelFiles.h"
#include "contentpack/Nooks.h"
#include "contentpack/PlaceCheck.h"
#include "engine/assets/Container.h"
#include "engine/types/Failure.h"

#include <gtest/gtest.h>

#include <cmath>
#include <cstdlib>
#include <fstream>
#include <set>

namespace contentpack {
namespace {

namespace fs = std::filesystem;

/// A place of a meadow and a pond, with boxes, bushes and shells.
class PlaceTest : public ::testing::Test {
protected:
    PlaceTest()
    {
        std::string pattern = (fs::temp_directory_path() / "vistoro-place-XXXXXX").string();
        folder = mkdtemp(pattern.data());
        Write("shared/colours.json", R"({ "ink": "#000000", "red": "#FF0000", "green": "#00C000" })");
        Write("shared/pieces.svg", R"(<svg xmlns="http://www.w3.org/2000/svg">
            <style>.shadow { fill: #000; fill-opacity: 0.5; stroke: none }</style>
            <g id="box" data-room="20" data-tint="red"><ellipse class="shadow" rx="30" ry="6"/><path d="M-20 0V-30H20V0Z" fill="{tint}"/></g>
            <g id="bush" data-room="12" data-tint="green|red"><circle cy="-10" r="10" fill="{tint}"/></g>
            <g id="shell" data-room="8"><circle cy="-8" r="8" fill="#FFFF00"/></g>
            <g id="lamp" data-room="2"><circle class="shadow" cy="-30" r="12"/><path d="M-1 0V-2H1V0Z"/></g>
            <g id="lid"><path d="M0 0H9"/></g>
        </svg>)");
        Write("isle/ground.svg", R"(<svg xmlns="http://www.w3.org/2000/svg">
            <rect id="meadow" width="2520" height="4181" fill="#80FF80"/>
            <rect id="pond" x="500" y="500" width="400" height="300" fill="#8080FF"/></svg>)");
    }
    ~PlaceTest() override { fs::remove_all(folder); }

    void Write(const fs::path& name, const std::string& text) const
    {
        fs::create_directories((folder / name).parent_path());
        std::ofstream(folder / name) << text;
    }
    Place Make(const std::string& things) const
    {
        Write("isle/things.txt", things);
        return Place(folder / "isle");
    }

    fs::path folder;
};

/// `above` over `below`, as the game draws sprites.
void Lay(const engine::Pixels& above, engine::Pixels& below)
{
    ASSERT_EQ(above.rgba.size(), below.rgba.size());
    for (std::size_t i = 0; i < below.rgba.size(); ++i) {
        const int alpha = above.rgba[i / 4 * 4 + 3];
        below.rgba[i] = static_cast<std::uint8_t>((above.rgba[i] * alpha + below.rgba[i] * (255 - alpha)) / 255);
    }
}

TEST_F(PlaceTest, AnEditorsMarkOfAnOpenFileIsNoDrawing)
{
    fs::create_symlink("somebody@somewhere.1", folder / "isle/.#items.svg");
    EXPECT_NO_THROW(Make("box 300 300"));
}

TEST_F(PlaceTest, WhatLiesOverAHiddenThingLooksLikeTheSceneryInFrontOfIt)
{
    const Place place = Make("box 300 300\nbox 330 320\nlamp 342 340\nitem shell 318 298"); // it shines on a box
    const PlacePicture picture(place);
    const engine::Rect area { 260, 240, 120, 100 };
    const HiddenItem& shell = place.Items().at(0);

    engine::Pixels game = picture.Draw(area, 1, PlacePicture::With::Still);
    const engine::Pixels empty = game;
    Lay(picture.DrawThing(shell.thing, area, 1), game);
    Lay(picture.DrawInFront(shell.thing.depth, area, 1), game);
    const engine::Pixels wanted = picture.Draw(area, 1, PlacePicture::With::Everything);

    // Only edges and the shadow on the shell may differ.
    const auto differences = [&](const engine::Pixels& a, const engine::Pixels& b) {
        int count = 0;
        for (std::size_t i = 0; i < a.rgba.size(); i += 4) {
            count += std::abs(a.rgba[i] - b.rgba[i]) + std::abs(a.rgba[i + 2] - b.rgba[i + 2]) > 90 ? 1 : 0;
        }
        return count;
    };
    EXPECT_LT(differences(game, wanted), 12);
    EXPECT_GT(differences(empty, wanted), 25);
    const double seen = picture.VisibleShare(shell.thing);
    EXPECT_GT(seen, 0.1);
    EXPECT_LT(seen, 0.9);
}

TEST_F(PlaceTest, NobodySeesByLightOrGlassWhereSomethingIsHidden)
{
    Write("isle/pieces.svg", R"(<svg xmlns="http://www.w3.org/2000/svg">
        <g id="beam" data-room="0"><path d="M-20 0V-90H20V0Z" fill="#FFFFFF" fill-opacity=".3"/></g>
        <g id="pane" data-room="0"><path d="M-20 0V-90H20V0Z" fill="#00FFFF" fill-opacity=".8"/></g></svg>)");
    const Place place = Make("box 330 300\nbeam 300 340\npane 340 341\nitem shell 318 302");
    const PlacePicture picture(place);
    const engine::Rect area { 290, 270, 54, 54 };
    const engine::Pixels cover = picture.DrawInFront(place.Items().at(0).thing.depth, area, 1),
                         still = picture.Draw(area, 1, PlacePicture::With::Still);
    engine::Pixels game = still;
    Lay(cover, game);
    for (std::size_t i = 0; i < game.rgba.size(); ++i) {
        ASSERT_NEAR(game.rgba[i], still.rgba[i], i % 4 == 3 ? 255 : 2);
    }
    const auto hides = [&](std::size_t x) { return cover.rgba[(20 * 54 + x) * 4 + 3]; };
    EXPECT_EQ(hides(20), 0) << "a beam hides nothing";
    EXPECT_GT(hides(45), 100) << "a pane does";
}

TEST_F(PlaceTest, FillsKeepToTheirZoneAndAwayFromWhatIsThere)
{
    const Place place = Make("box 200 200\nfill bush in meadow,-pond every=60");
    ASSERT_GT(place.Things().size(), 500u);
    for (const Thing& thing : place.Things()) {
        const bool isInPond = thing.foot.x > 504 && thing.foot.x < 896 && thing.foot.y > 504 && thing.foot.y < 796;
        const bool isAtBox =
            thing.piece->name == "bush" && std::abs(thing.foot.x - 200) < 30 && std::abs(thing.foot.y - 200) < 15;
        EXPECT_FALSE(isInPond || isAtBox) << thing.foot.x << " " << thing.foot.y;
    }
}

TEST_F(PlaceTest, ANewThingChangesNothingElsewhere)
{
    const auto farAway = [](const Place& place) {
        std::string all;
        for (const Thing& thing : place.Things()) {
            all += thing.foot.y > 1000 ? thing.Svg() : "";
        }
        return all;
    };
    const std::string before = farAway(Make("fill bush in meadow every=90 scale=0.8..1.2"));
    const std::string after = farAway(Make("box 200 200\nfill bush in meadow every=90 scale=0.8..1.2"));
    EXPECT_TRUE(after == before); // too long to print
}

TEST_F(PlaceTest, ChanceDealsNoHairThatVanishesBesideTheSkin)
{
    Write("shared/colours.json",
        R"({ "ink": "#000000", "pale": "#FFE0C0", "dark": "#804020", "brown": "#703010", "black": "#201010",
            "beside dark": { "brown": "black" } })");
    Write("shared/pieces.svg", R"(<svg xmlns="http://www.w3.org/2000/svg">
        <g id="head" data-room="9" data-hair="brown" data-skin="pale|dark"><path fill="{skin}"/><path fill="{hair}"/></g></svg>)");
    const std::string pale = "<path fill=\"#FFE0C0\"/><path fill=\"#703010\"/>",
                      dark = "<path fill=\"#804020\"/><path fill=\"#201010\"/>",
                      byHand = "<path fill=\"#804020\"/><path fill=\"#703010\"/>";
    const Place crowd = Make("row head 100 100 900 100 every=40");
    std::set<std::string> drawn;
    for (const Thing& thing : crowd.Things()) {
        drawn.insert(thing.drawing);
    }
    EXPECT_EQ(drawn, (std::set { pale, dark }));
    EXPECT_EQ(Make("head 100 100 skin=dark hair=brown").Things().at(0).drawing, byHand);
}

TEST_F(PlaceTest, ChanceDealsTheSameInEveryBuild)
{
    const Place place = Make("fill bush in meadow every=900\nhide shell 1 in meadow\nhide shell 1 behind bush");
    std::string where;
    for (const Thing& thing : { place.Things().at(0), place.Items().at(0).thing, place.Items().at(1).thing }) {
        where += std::to_string(std::lround(thing.foot.x)) + "," + std::to_string(std::lround(thing.foot.y)) + " ";
    }
    EXPECT_EQ(where, "1476,176 616,1101 2393,2902 ") << "compilers differ in which argument of a call they ask first";
}

TEST_F(PlaceTest, GroupsAreMirroredAndSizedAsAWhole)
{
    const Place place = Make("group pair\n box 0 0\n bush 40 10 flip\nend\npair 1000 1000 flip scale=2");
    ASSERT_EQ(place.Things().size(), 2u);
    const Thing& bush = place.Things()[1];
    EXPECT_EQ(bush.foot, engine::Vector2(920, 1020));
    EXPECT_EQ(bush.scale, 2);
    EXPECT_FALSE(bush.isFlipped);
}

TEST_F(PlaceTest, HiddenThingsShowAtLeastHalf)
{
    const Place place = Make("row box 100 1000 2400 1000 every=23\nrow box 100 1030 2400 1030 every=200\n"
                             "hide shell 8 behind box");
    const PlacePicture picture(place);
    ASSERT_EQ(place.Items().size(), 8u);
    for (const HiddenItem& item : place.Items()) {
        EXPECT_GE(picture.VisibleShare(item.thing), 0.5);
    }
}

TEST_F(PlaceTest, NothingIsHiddenBeforeAFace)
{
    Write("shared/people.svg", R"(<svg>
        <g id="face"><path d="M-6 -44H6V-38H-6Z"/></g>
        <g id="person" data-room="10"><path d="M-8 0V-50H8V0Z" fill="{red}"/>{@face}</g>
        <g id="table" data-room="20" data-seats="0 -26"><path d="M-20 0V-26H20V0Z" fill="{green}"/></g></svg>)");
    const std::string guests = "person 300 300\ntable 300 306\ntable 900 300\n";
    EXPECT_EQ(Make(guests + "hide shell 1 on table").Items().at(0).thing.foot.x, 900);
    EXPECT_THROW(Make(guests + "hide shell 2 on table"), engine::FormatFailure);
}

TEST_F(PlaceTest, GuestsOfOtherModesHideWhereTheyBelong)
{
    Write("shared/stage.svg", R"(<svg>
        <g id="face"><path d="M-6 -44H6V-38H-6Z"/></g>
        <g id="person" data-room="10" data-seats="0 -50"><path d="M-8 0V-50H8V0Z" fill="{red}"/>{@face}</g>
        <g id="stone" data-room="15"><path d="M-15 0V-20H15V0Z"/></g>
        <g id="crate" data-room="20" data-seats="0 -20"><path d="M-20 0V-20H20V0Z"/></g>
        <g id="stool" data-room="9" data-seats="0 -6"><path d="M-9 0V-6H9V0Z"/></g>
        <g id="lamp" data-footing="behind" data-room="15"><path d="M-3 0V-60H3V0Z"/></g>
        <g id="table" data-footing="none" data-room="20" data-seats="0 -26"><path d="M-20 0V-26H20V0Z"/></g></svg>)");
    Write("isle/ground.svg", R"(<svg><rect id="lawn" x="1300" y="400" width="99" height="400"/>
        <g id="zones"><rect id="groundless" x="2100" y="400" width="99" height="400"/></g></svg>)");
    Write("isle/place.json", R"({ "unlockArea": [3, 4, 1, 2], "camera": [1, 2, 9], "thumbnail": [0, 0, 900] })");
    Write("isle/things.txt",
        "bush 100 300\ncrate 300 300\nstool 500 328\nperson 500 300\ntable 700 300\nbox 900 300\nstone 1100 300\n"
        "lamp 1900 300\n"
        "item shell 100 299\nitem shell 900 299\nitem shell 1500 300\nitem shell 1700 300 moves=fly\n"
        "late shell 1300 100\n" // unknown to them
        "hide shell 1 on crate\nhide shell 1 on stool\nhide shell 1 on person\nhide shell 1 on table\n"
        "coins shell 1 behind stone\ncoins shell 1 behind lamp\ncoins shell 1 in lawn\ncoins shell 1 in groundless");
    const Bytes file = LevelFiles(folder / "isle").Make(NooksFile);
    const engine::Json nooks = engine::Json::Parse(std::string(file.begin(), file.end()), NooksFile);
    const auto places = [&](const char* guests) {
        std::string all;
        for (const engine::Json& nook : nooks[guests].Items()) {
            all += std::to_string(static_cast<int>(nook["x"].ToNumber()) / 100) + " ";
        }
        return all;
    };
    EXPECT_EQ(places("things"), "15 3 7 10 13 21 ") << "neither before a face nor on a head";
    EXPECT_EQ(places("people"), "1 3 10 13 ") << "nor on the dinner, before a lamp, in the water";
    EXPECT_EQ(nooks["things"].Items().back()["order"].ToInteger(), 116)
        << "above the covers of all eight finds behind it";
}

TEST_F(PlaceTest, AVariantIsItsBaseInAnotherLightWithOtherThingsToFind)
{
    Write("isle/hidden.txt", "item shell 900 900");
    Make("box 300 300");
    Write("reef/ground.svg", "<svg/>");
    Write("reef/items.svg", R"(<svg><g id="pearl" data-room="8"><circle cy="-8" r="8" fill="#FFFFFF"/></g></svg>)");
    Write("isle_night/place.json",
        R"({ "base": "isle", "borrows": ["reef"], "light": { "tint": "#808080", "leaves": "#FFFFFF" } })");
    Write("isle_night/colours.json", R"({ "red": "#FF0000" })");
    Write("isle_night/things.txt", "bush 400 300");
    Write("isle_night/hidden.txt", "item pearl 600 900");

    const Place night(folder / "isle_night");
    ASSERT_EQ(night.Things().size(), 2u); // the base's box and its own bush
    ASSERT_EQ(night.Items().size(), 1u);
    EXPECT_EQ(night.Items()[0].kind, "pearl");

    const PlacePicture picture(night);
    const auto colourAt = [&](float x, float y) {
        const engine::Pixels pixel = picture.Draw({ x, y, 8, 8 }, 1, PlacePicture::With::Everything);
        return std::vector<int>(pixel.rgba.begin(), pixel.rgba.begin() + 3);
    };
    EXPECT_EQ(colourAt(296, 280), (std::vector { 255, 0, 0 })); // in its own colours: a lamp stays bright
    const std::vector<int> water = colourAt(700, 600), meadow = colourAt(100, 100), pearl = colourAt(596, 888);
    EXPECT_NEAR(water[2], 128, 1);
    EXPECT_EQ(meadow[0], meadow[1]); // snow
    EXPECT_GT(pearl[0], 200); // easy to see at night
}

TEST_F(PlaceTest, AVariantTakesAwayWhatItsBasePuts)
{
    Make("group pair\n box 0 0\n bush 40 0\nend\nbox 1000 1000\nrow shell 100 1000 900 1000 every=100\n"
         "pair 2000 1000\nfill bush in pond every=60");
    Write("isle_night/place.json", R"({ "base": "isle" })");
    const auto count = [&](const std::string& nights, const std::string& piece) {
        Write("isle_night/things.txt", nights);
        const Place night(folder / "isle_night");
        return std::count_if(night.Things().begin(), night.Things().end(),
            [&](const Thing& thing) { return thing.piece->name == piece; });
    };
    const auto bushes = count("", "bush");
    ASSERT_GT(bushes, 20); // of the fill, and one of the pair

    EXPECT_EQ(count("without box,shell\nbox 300 300", "box"), 1); // its own stays
    EXPECT_EQ(count("without shell in 350 900 650 1100", "shell"), 9 - 3);
    EXPECT_EQ(count("without pair", "box"), 1);
    EXPECT_EQ(count("without bush in 0 0 1000 900", "bush"), 1);
    EXPECT_EQ(count("clear 0 0 2520 4181", "box"), 0);
    EXPECT_EQ(count("clear 0 0 2520 4181", "bush"), bushes - 1); // fills close the gaps
    EXPECT_EQ(count("group pair\n shell 0 0\nend", "shell"), 9 + 1); // another group in the same place
    EXPECT_THROW(count("without sphinx", "box"), engine::FormatFailure);
}

TEST_F(PlaceTest, MistakesAreNamedWithTheirLine)
{
    const std::pair<const char*, const char*> cases[] = {
        { "\nsphinx 1 2", "things.txt:2: there is no piece or group 'sphinx'" },
        { "box 1", "things.txt:1: a number is missing" },
        { "box 1 left", "'left' is no number" },
        { "box 1 2 flop", "settings and 'flip'" },
        { "lid 1 2", "'lid' is a part of other pieces" },
        { "group a\na 0 0\nend\na 1 2", "the group is part of itself" },
        { "group a\nb 0 0\nend\ngroup b\na 0 0\nend\na 1 2", "the group is part of itself" },
        { "fill box on meadow", "fill PIECES in ZONES" },
        { "fill box in meadow,-desert", "things.txt:1: there is no zone 'desert' in " },
        { "hide shell 3 behind box within=desert", "things.txt:1: there is no zone 'desert' in " },
        { "fill box in meadow every=0", "things.txt:1: 'every' is a distance" },
        { "row box 0 0 90 0 every=0", "things.txt:1: 'every' is a distance" },
        { "box 1 2\nend", "things.txt:2: this ends no group" },
        { "group a\nbox 0 0\na 1 2", "things.txt:1: this group has no 'end'" },
        { "group a\nbox 0 0\ngroup b\nend", "things.txt:1: this group has no 'end'" },
        { "clear 0 0 9 9", "only a variant has a base" },
        { "hide shell 3 behind box", "things.txt:1: there is no place left for 3" },
        { "hide shell 3 behind bix", "things.txt:1: there is no piece or group 'bix'" },
        { "shell 1 2\nitem shell 3 4", "things.txt:2: 'shell' is part of the scenery too" },
        { "group a\nend\ngroup a\nend", "things.txt:3: there is a group 'a' already" },
        { "box 1 2 tnt=red", "no piece has a choice 'tnt'" },
        { "box 1 2 tint=rad", "there is no colour 'rad'" },
        { "item shell 1 2 scale=2", "have the size of their piece" },
    };
    for (const auto& [things, message] : cases) {
        try {
            Make(things);
            ADD_FAILURE() << "no failure for: " << things;
        } catch (const engine::FormatFailure& failure) {
            EXPECT_NE(std::string(failure.what()).find(message), std::string::npos) << things << "\n" << failure.what();
        }
    }
}

TEST_F(PlaceTest, PiecesAreThereWhileTheTextsHaveMistakes)
{
    Write("isle/things.txt", "sphinx 1 2");
    EXPECT_NE(Place(folder / "isle", Place::With::Pieces).Pieces().Find("bush"), nullptr);
}

TEST_F(PlaceTest, ALateThingMovesNothingElse)
{
    Write("shared/names.json", R"({ "languages": ["en"], "shell": ["shell"] })");
    Write("isle/place.json", R"({ "unlockArea": [3, 4, 1, 2], "camera": [1, 2, 9], "thumbnail": [0, 0, 900] })");
    const auto level = [this](const std::string& late) {
        Write("isle/things.txt",
            late
                + "row box 100 1000 2400 1000 every=200\n"
                  "hide shell 5 behind box\nmovable shell 1\nspots shell 3 behind box");
        const Bytes file = LevelFiles(folder / "isle").Make("TreasurePosAsset.json");
        return engine::Json::Parse(std::string(file.begin(), file.end()), "level");
    };
    const engine::Json before = level(""), after = level("late shell 700 900\n");
    engine::Json::List finds = after["findItem"].Items();
    ASSERT_EQ(finds.size(), 6u);
    finds.pop_back();
    EXPECT_EQ(engine::Json(finds).Print(), before["findItem"].Print());
    for (const char* list : { "randomItem", "randomPosAndOder" }) {
        EXPECT_EQ(after[list].Print(), before[list].Print());
    }
}

TEST_F(PlaceTest, AQuarterOpensBeforeNearlyAllIsFound)
{
    Write("isle/place.json", R"({ "unlockArea": [1, 2, 3, 4], "camera": [1, 2, 9], "thumbnail": [0, 0, 900] })");
    const auto mistakes = [this](int x) {
        std::string finds = "item shell " + std::to_string(x) + " 3000\n";
        for (int i = 1; i < 32; ++i) {
            finds += "item shell " + std::to_string(i * 35) + " 4000\n";
        }
        Write("isle/things.txt", finds);
        return LevelFiles(folder / "isle").Mistakes();
    };
    const auto isFirst = [](const std::string& mistake) {
        return mistake.find("quarter 2 opens") != std::string::npos;
    };
    EXPECT_TRUE(std::ranges::none_of(mistakes(1150), isFirst));
    EXPECT_TRUE(std::ranges::any_of(mistakes(1220), isFirst)) << "under the clouds of the second one";
}

TEST_F(PlaceTest, SettingsThatALevelNeedsAreMissedByName)
{
    const std::string complete = R"("unlockArea": [1, 2, 3, 4], "thumbnail": [0, 0, 900])";
    const std::pair<std::string, const char*> cases[] = {
        { R"("camera": [1, 2, 9])", "" },
        { "\n\"camra\": [1, 2, 9]", "place.json:2: a place has no setting 'camra'" },
        { R"("movingAlways": [])", "place.json: 'camera' needs 3 numbers" },
        { "\n\"camera\": [1, 2]", "place.json:2: 'camera' needs 3 numbers" },
        { R"("camera": [1, 2, 9], "light": { "tnt": "#FFFFFF" })", "a light has no setting 'tnt'" },
        { R"("camera": [1, 2, 9], "sounds": [{ "sound": "waves" }])", "a sound with a place needs" },
        { R"("camera": [1, 2, 9], "sounds": ["wavs"])", "there is no sound 'wavs'" },
    };
    Write("assets/sounds/waves.json", "{}");
    for (const auto& [settings, mistake] : cases) {
        Write("maps/reef/place.json", "{ " + complete + ", " + settings + " }");
        std::string found;
        try {
            CheckSettings(PlaceSources(folder / "maps/reef"));
        } catch (const engine::FormatFailure& failure) {
            found = failure.what();
        }
        EXPECT_TRUE(*mistake == 0 ? found.empty() : found.find(mistake) != found.npos) << settings << "\n" << found;
    }
}

TEST_F(PlaceTest, EveryQuarterThatOpensLaterHasAPicture)
{
    Write("isle/place.json", R"({ "unlockArea": [3, 4, 1, 2], "camera": [1, 2, 9], "thumbnail": [0, 0, 900] })");
    Write("isle/things.txt", "");
    const engine::Container adapter(LevelFiles(folder / "isle").Make("AdapterAsset"), "isle");
    std::string pictures;
    for (const engine::AssetEntry& asset : adapter.GetManifest().assets) {
        for (const engine::SpriteEntry& sprite : asset.sprites) {
            pictures += sprite.name + " ";
        }
    }
    EXPECT_EQ(pictures, "area1 area2 area4 ");
}

} // namespace
} // namespace contentpack
