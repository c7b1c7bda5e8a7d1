#include "home/finished/NewPictureView.h"
#include "level/InteractionItem.h"
#include "modes/match/MapLevelMatch.h"
#include "support/KeptText.h"
#include "support/LevelApp.h"
#include "support/ToldEvents.h"

#include <regex>

namespace vistoro {
namespace {

class PlayedLevelTest : public test::LevelApp {
protected:
    static MapLevelMatch& Level() { return dynamic_cast<MapLevelMatch&>(*Map().match->MapLevelBase()); }
    static void Tap(const engine::Ref<engine::Object>& thing) { thing->FindComponent<InteractionItem>()->ShowEffect(); }

    /// Of the same event many times in a row the first one is enough. How long something took is the machine's
    /// affair, and what lies where the map's.
    static std::string Summary(const std::string& told)
    {
        const std::regex chance(R"re((duration|treasure_id|treasure_coordinate) ("[^"]*"|\d+))re");
        std::istringstream lines(std::regex_replace(told, chance, "$1 ~"));
        std::string summary, last;
        for (std::string line; std::getline(lines, line);) {
            const std::string event = line.substr(0, line.find("  "));
            if (std::exchange(last, event) != event) {
                summary += line + "\n";
            }
        }
        return summary;
    }
};

TEST_F(PlayedLevelTest, TellsItsWholeStory)
{
    WriteData("GameGlobalData/LocalData.json",
        R"({ "_isFirstEnterTheGame": false, "_haveShowMatchDescriptionPageView": true })");
    WriteData("PlayerData/Data.json", R"({ "PlayerMapInfos": { "hawaii": { "isOpened": true } } })");
    Start();
    ASSERT_TRUE(StepToHome());
    Step(300); // all services have started
    const std::size_t before = test::ToldEvents().size();
    Open(*Map().match);
    Level().MagnifierFindItem();
    Step(120);
    while (Level().ResidueTreasureCount() > 0) {
        Tap(Level().ItemsInReach().front());
        Tap(Level().HintTarget());
        Step(2);
    }
    Claim("ChestNoBgView");
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<NewPictureView>(); }, 30));
    engine::test::ExpectAsKept(Summary(test::ToldEvents().substr(before)), "modes/played-level.txt");
}

} // namespace
} // namespace vistoro
