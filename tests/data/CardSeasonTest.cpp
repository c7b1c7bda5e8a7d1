#include "data/DataTest.h"
#include "data/GameGlobalData.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "data/WhereIsRemoteConfig.h"

#include <algorithm>

using namespace vistoro;

namespace {

class CardSeasonTest : public vistoro::test::DataTest {
protected:
    CardSeasonTest()
    {
        now = { 2026, 3, 5, 10 };
        cards = 60;
    }
    static WhereIsItemViewData& Season() { return *NativeDataManager::GetNativeData<WhereIsItemViewData>(); }
    static void SetCardCount(std::size_t count)
    {
        GameConfig::GetConfig<WhereIsRemoteConfig>()->delight_card.assign(count, 5);
    }
};

} // namespace

TEST_F(CardSeasonTest, EveryFifthLevelWinsACardAndCollectedOnesStay)
{
    Begin();
    const std::vector<std::string> shown = Season().showCollectionCard;
    ASSERT_EQ(shown.size(), 3u);
    std::vector<std::string> won;
    for (int level = 1; level <= 16; ++level) {
        if (const std::string card = Season().AddCollectionProgress(); !card.empty()) {
            EXPECT_EQ(level % 5, 0);
            won.push_back(card);
        }
    }
    EXPECT_EQ(won, shown);
    EXPECT_EQ(Season().collectionProgress, 16);
    EXPECT_EQ(Season().GetCollectionProgress(), 15);

    Begin();
    EXPECT_EQ(Season().showCollectionCard, shown);
    Season().RefreshCard();
    EXPECT_EQ(Season().GetCollectionProgress(), 0);
    for (const std::string& card : Season().showCollectionCard) {
        EXPECT_FALSE(Season().IsCollected(card));
    }
    EXPECT_EQ(Season().GetShowCard().size(), 40u);
}

TEST_F(CardSeasonTest, APassThatTheGameDidNotLiveToShowCountsOnce)
{
    Begin();
    Season().NotePass();
    for (int i = 0; i < 2; ++i) {
        Begin();
        Season().RefreshCountDown();
        EXPECT_EQ(Season().collectionProgress, 1);
        EXPECT_EQ(Season().passLevelCount, 2);
    }
}

TEST_F(CardSeasonTest, ARunningSeasonFollowsTheSettingsAndTheCards)
{
    Begin();
    const std::vector<std::string> first = Season().showCollectionCard;
    SetCardCount(4);
    Season().RefreshCardCount();
    ASSERT_EQ(Season().showCollectionCard.size(), 4u);
    SetCardCount(3);
    Season().RefreshCardCount();
    EXPECT_EQ(Season().showCollectionCard, first);

    Season().AddCollectionProgress();
    Season().collectionCard = { first[1] }; // came back from the cloud
    Season().RecoverDataRefreshCard();
    EXPECT_EQ(Season().showCollectionCard[0], first[0]);
    EXPECT_FALSE(Season().IsCollected(Season().showCollectionCard[1]));
    EXPECT_EQ(Season().collectionProgress, 1);

    cards = 2; // a newer list without the season's cards
    Season().showCollectionCard = { "card40", "card41", "card42" };
    Season().collectionCard = { "card0" };
    Season().Save(true);
    Begin();
    EXPECT_EQ(Season().showCollectionCard, std::vector<std::string> { "card1" });
}

TEST_F(CardSeasonTest, ACardThatIsTakenBackCostsNobodyTheirPasses)
{
    Begin();
    for (int level = 1; level <= 9; ++level) {
        Season().AddCollectionProgress(); // the fifth wins the first card
    }
    Season().showCollectionCard[2] = "card60"; // which today's list doesn't have
    const std::vector<std::string> season = Season().showCollectionCard;
    Season().Save(true);
    Begin();
    EXPECT_TRUE(Season().IsShown(season[0]));
    EXPECT_FALSE(Season().IsShown("card60"));
    EXPECT_EQ(Season().showCollectionCard.size(), 3u);
    EXPECT_EQ(Season().AddCollectionProgress(), season[1]);
}

TEST_F(CardSeasonTest, ASeasonLastsTenDaysWhateverTheClockDoes)
{
    Begin();
    const std::vector<std::string> first = Season().showCollectionCard;
    Season().AddCollectionProgress();
    GameGlobalData::LocalData().SetCollectRedPoint(false);
    const auto countDownAt = [](const engine::DateTime& time) {
        engine::Calendar::Set(time, false);
        return Season().RefreshCountDown();
    };
    EXPECT_EQ(countDownAt({ 2026, 3, 6, 4, 57 }), "9d 5h 3m");
    EXPECT_EQ(countDownAt({ 2026, 3, 15, 2, 55, 51 }), "07:04:09");
    EXPECT_EQ(Season().GetCollectionProgress(), 1);
    EXPECT_FALSE(GameGlobalData::LocalData().CollectRedPoint());
    EXPECT_EQ(countDownAt({ 2026, 3, 15, 10 }), "10d 0h 0m");
    EXPECT_EQ(Season().GetCollectionProgress(), 0) << "the next one";
    EXPECT_TRUE(GameGlobalData::LocalData().CollectRedPoint());
    EXPECT_EQ(countDownAt({ 2026, 1, 1 }), "10d 0h 0m") << "the clock was set back";
}

/// The publisher closes the mode for a week, and then asks newcomers for more maps.
TEST_F(CardSeasonTest, NobodyLosesTheirSeasonByASwitch)
{
    Begin();
    const auto config = GameConfig::GetConfig<WhereIsRemoteConfig>();
    config->unlock_level = 9;
    EXPECT_FALSE(config->WhereIsOpen());
    Season().NotePass();
    Season().CountPass();
    EXPECT_TRUE(config->WhereIsOpen());

    config->event_open = 0;
    EXPECT_FALSE(config->WhereIsOpen());
    engine::Calendar::Set({ 2026, 3, 13 }, false);
    config->OnFetchConfigSuccess();
    config->event_open = 1;
    engine::Calendar::Set({ 2026, 3, 16 }, false);
    config->OnFetchConfigSuccess();
    EXPECT_EQ(Season().RefreshCountDown(), "7d 0h 0m");
    EXPECT_EQ(Season().GetCollectionProgress(), 1);
}

TEST_F(CardSeasonTest, WhoHasWonASeasonsCardsGetsTheNextOnesInTimeWhateverTheSwitch)
{
    Begin();
    Season().collectionProgress = Season().GetAllCardPassCount();
    const auto config = GameConfig::GetConfig<WhereIsRemoteConfig>();
    config->event_open = 0;
    engine::Calendar::Set({ 2026, 3, 13 }, false);
    config->OnFetchConfigSuccess();
    engine::Calendar::Set({ 2026, 3, 16 }, false);
    Season().RefreshCountDown();
    EXPECT_EQ(Season().GetCollectionProgress(), 0);
}

TEST_F(CardSeasonTest, WhoHasAllCardsIsNotCalledToTheNextSeason)
{
    cards = 3;
    Begin();
    EXPECT_FALSE(Season().IsAlbumFull());
    Season().CollectionAllCard();
    EXPECT_TRUE(Season().IsAlbumFull());
    GameGlobalData::LocalData().SetCollectRedPoint(false);
    engine::Calendar::Set({ 2026, 3, 16 }, false);
    Season().RefreshCountDown();
    EXPECT_TRUE(Season().showCollectionCard.empty());
    EXPECT_FALSE(GameGlobalData::LocalData().CollectRedPoint());
}

TEST_F(CardSeasonTest, AfterARestoreNobodyPlaysForACardThatTheyHave)
{
    cards = 4;
    Begin();
    const std::vector<std::string> season = Season().showCollectionCard;
    for (int level = 1; level <= 6; ++level) {
        Season().AddCollectionProgress(); // the fifth wins the first card
    }
    Season().CollectionAllCard();
    std::erase(Season().collectionCard, season[2]); // all but this one came back from the cloud
    Season().RecoverDataRefreshCard();
    EXPECT_EQ(Season().showCollectionCard, (std::vector { season[0], season[2] }));
}

TEST_F(CardSeasonTest, ARestoreInTheMiddleOfASeasonLeavesWhatWasWonInIt)
{
    Begin();
    const std::vector<std::string> season = Season().showCollectionCard;
    for (int level = 1; level <= 5; ++level) {
        Season().AddCollectionProgress();
    }
    Season().RecoverDataRefreshCard();
    EXPECT_EQ(Season().showCollectionCard, season);
    EXPECT_EQ(Season().AddCollectionProgress(), "") << "the place on the track would win another card";
}

TEST_F(CardSeasonTest, CardsThatComeAfterAFullAlbumAreWonOneByOne)
{
    cards = 3;
    Begin();
    Season().CollectionAllCard(); // all came back from the cloud
    Season().RecoverDataRefreshCard();
    EXPECT_TRUE(Season().showCollectionCard.empty());
    for (int level = 1; level <= 20; ++level) {
        Season().AddCollectionProgress();
    }
    cards = 9;
    Begin();
    ASSERT_EQ(Season().showCollectionCard.size(), 3u);
    EXPECT_LT(Season().GetCollectionProgress(), Season().GetPassCount(0));
    Season().AddCollectionProgress();
    EXPECT_FALSE(Season().IsCollected(Season().showCollectionCard[1]));
}
