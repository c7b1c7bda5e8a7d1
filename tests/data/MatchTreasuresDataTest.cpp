#include "data/MatchTreasuresData.h"

#include "data/DataTest.h"
#include "data/NativeDataManager.h"

namespace vistoro {
namespace {

using engine::Vector2;
using Data = MatchTreasuresData;

MatchPosData At(float x)
{
    return { { x, x }, 100 };
}

/// Two things that lie elsewhere every time, one with a pair of places and one with two pairs.
class MatchTreasuresDataTest : public test::DataTest {
protected:
    MatchTreasuresDataTest()
    {
        config.randomGroups = { { { "owl", "fox" }, { { At(1), At(2) }, { At(3), At(4) }, { At(5), At(6) } } } };
        config.fixedTreasures.Set("key", { At(10), At(11) });
        config.fixedTreasures.Set("die", { At(20), At(21), At(22), At(23) });
        Name({ "owl", "fox", "key", "die" });
    }

    void Name(const std::vector<std::string>& names)
    {
        config.nameAndILData.clear();
        for (const std::string& name : names) {
            config.nameAndILData.Set(name, {});
        }
    }
    /// The level is opened, in another run of the game.
    std::shared_ptr<Data> Open()
    {
        Begin();
        return Data::GetLevelTreasuresData("isle", std::make_shared<const MatchLevelConfig>(config));
    }

    MatchLevelConfig config;
};

TEST_F(MatchTreasuresDataTest, WhatWasMatchedStaysMatchedAndTheRestLiesWhereItLay)
{
    auto data = Open();
    EXPECT_EQ(data->GetAllNeedFindCount(), 5);
    EXPECT_EQ(data->GetAllFindCount(), 0);
    EXPECT_EQ(data->GetTreasureNeedCount("die"), 4);
    const Vector2 fox = data->curRandomTreasuresAndPos.At("fox").pos1.pos;
    EXPECT_NE(fox, data->curRandomTreasuresAndPos.At("owl").pos1.pos);
    data->FindTreasures("owl", {}, {});
    data->FindTreasures("die", { 20, 20 }, { 23, 23 });

    data = Open();
    EXPECT_EQ(data->GetAllFindCount(), 2);
    EXPECT_TRUE(data->IsMatched("owl"));
    EXPECT_FALSE(data->IsMatched("die"));
    EXPECT_EQ(data->noFoundFixedTreasuresPosDict.At("die"), (std::vector<Vector2> { { 21, 21 }, { 22, 22 } }));
    EXPECT_EQ(data->curRandomTreasuresAndPos.At("fox").pos1.pos, fox);

    data->FindTreasures("die", { 21, 21 }, { 22, 22 });
    data->FindTreasures("key", { 10, 10 }, { 11, 11 });
    EXPECT_EQ(data->GetARandomTreasuresName(), "fox");
    EXPECT_FALSE(data->IsComplete());
    data->FindTreasures("fox", {}, {});
    EXPECT_TRUE(data->IsComplete());
    EXPECT_EQ(data->GetAllFindCount(), 5);
    EXPECT_EQ(data->GetARandomTreasuresName(), "");

    data = Data::GetLevelTreasuresData("isle", std::make_shared<const MatchLevelConfig>(config), true);
    EXPECT_EQ(data->GetAllFindCount(), 0);
}

TEST_F(MatchTreasuresDataTest, WhatWasMatchedCountsAfterARestartBeforeTheLevelIsOpened)
{
    Open()->FindTreasures("owl", {}, {});
    Begin();
    const auto data = Data::Of("isle");
    EXPECT_EQ(data->GetAllNeedFindCount(), 5);
    EXPECT_EQ(data->GetAllFindCount(), 1);
    data->allPairs = 0; // as in old records
    EXPECT_EQ(data->GetAllNeedFindCount(), 4) << "the names";
    EXPECT_EQ(data->GetAllFindCount(), 1);
}

TEST_F(MatchTreasuresDataTest, AChangedLevelKeepsWhatItCan)
{
    auto data = Open();
    data->FindTreasures("owl", {}, {});
    data->FindTreasures("die", { 20, 20 }, { 21, 21 });

    // An eagle has come for the owl and the fox, and one of the two missing dice lies elsewhere.
    config.fixedTreasures.Set("die", { At(20), At(21), At(22), At(99) });
    Name({ "eagle", "key", "die" });
    config.randomGroups[0].treasureNames = { "eagle" };
    data = Open();
    EXPECT_EQ(data->treasuresStateDict.size(), 3u);
    EXPECT_FALSE(data->IsMatched("eagle")) << "the last name that has gone was the fox";
    EXPECT_FALSE(data->curRandomTreasuresAndPos.Contains("fox"));
    EXPECT_EQ(data->noFoundFixedTreasuresPosDict.At("die"),
        (std::vector<Vector2> { { 20, 20 }, { 21, 21 }, { 22, 22 }, { 99, 99 } }))
        << "no whole pair was left of it";
    EXPECT_FALSE(data->IsComplete());
}

TEST_F(MatchTreasuresDataTest, NothingStaysWhereSomethingElseLiesToday)
{
    Open();
    config.fixedTreasures.Set("key", { At(1), At(3) }); // the picture was drawn anew
    config.fixedTreasures.Set("die", { At(5), At(2), At(4), At(6) });
    config.randomGroups[0].randomPairs = { { At(30), At(31) }, { At(32), At(33) } };
    const auto data = Open();
    EXPECT_GE(data->curRandomTreasuresAndPos.At("owl").pos1.pos.x, 30);
    EXPECT_GE(data->curRandomTreasuresAndPos.At("fox").pos1.pos.x, 30);
    EXPECT_EQ(data->GetAllFindCount(), 0);
}

TEST_F(MatchTreasuresDataTest, AThingWithANewNameMovesNothing)
{
    for (float x = 30; x < 60; x += 2) {
        config.randomGroups[0].randomPairs.push_back({ At(x), At(x + 1) });
    }
    const auto data = Open();
    data->FindTreasures("die", { 20, 20 }, { 23, 23 });
    const auto before = data->curRandomTreasuresAndPos;
    config.randomGroups[0].treasureNames = { "owl", "vixen" };
    config.fixedTreasures.clear();
    config.fixedTreasures.Set("key", { At(10), At(11) });
    config.fixedTreasures.Set("dice", { At(20), At(21), At(22), At(23) });
    Name({ "owl", "vixen", "key", "dice" });
    // Not in another run: that would draw the same places.
    const auto after = Data::GetLevelTreasuresData("isle", std::make_shared<const MatchLevelConfig>(config));
    EXPECT_EQ(after->curRandomTreasuresAndPos.At("owl").pos1.pos, before.At("owl").pos1.pos);
    EXPECT_EQ(after->curRandomTreasuresAndPos.At("vixen").pos1.pos, before.At("fox").pos1.pos);
    EXPECT_EQ(after->GetTreasureNeedCount("dice"), 2) << "one of its pairs was matched";
}

TEST_F(MatchTreasuresDataTest, ThingsWithoutAPairOfPlacesDontKeepAMapFromBeingPassed)
{
    config.randomGroups[0].randomPairs.resize(1); // for two names
    config.fixedTreasures.Set("key", { At(10) });
    config.fixedTreasures.Set("die", { At(20), At(21), At(22) });
    Name({ "owl", "fox", "key", "die", "ghost" }); // of which only the name is left
    const auto data = Open();
    EXPECT_FALSE(TakeComplaints().empty());
    EXPECT_TRUE(data->IsMatched("fox"));
    EXPECT_TRUE(data->IsMatched("key"));
    data->FindTreasures("owl", {}, {});
    data->FindTreasures("die", { 20, 20 }, { 21, 21 });
    EXPECT_TRUE(data->IsComplete());
}

TEST_F(MatchTreasuresDataTest, FilesOfTheFirstVersionsCount)
{
    Begin();
    const auto old = NativeDataManager::GetNativeData<Data>("isle_Match");
    old->treasuresStateList = { { "owl", false }, { "fox", false }, { "key", false }, { "die", false } };
    old->treasuresHaveFoundList = { "fox", "key" };
    old->Save(true);
    Begin();
    EXPECT_EQ(Data::Of("isle")->GetAllFindCount(), 2);
    const auto data = Open();
    EXPECT_TRUE(data->IsMatched("fox"));
    EXPECT_EQ(data->GetAllFindCount(), 2) << "of five pairs, the owl and both dice are missing";
}

} // namespace
} // namespace vistoro
