#include "home/choose/ChooseLevelView.h"
#include "home/finished/NewPictureView.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "support/KeptText.h"
#include "support/LevelApp.h"
#include "support/ToldEvents.h"

#include <regex>

namespace vistoro {
namespace {

class PlayedLevelTest : public test::LevelApp {
protected:
    static MapLevelFindIt& Level() { return dynamic_cast<MapLevelFindIt&>(*Map().findit->MapLevelBase()); }

    /// Of the same event many times in a row the first one is enough. How long something took is the machine's
    /// affair.
    static std::string Summary(const std::string& told)
    {
        std::istringstream lines(std::regex_replace(told, std::regex(R"(duration "?[\d.e+]+"?)"), "duration ~"));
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
    BeginAtHome();
    const std::size_t before = test::ToldEvents().size();
    PlayChosenMap("hawaii");
    ASSERT_TRUE(StepTo(LevelManager::ELoadType::Loaded));
    Step(60);
    Level().MagnifierFindItem();
    while (!Level().IsPassed()) {
        Level().FindItem(Level().Areas().Objects().back());
    }
    ASSERT_TRUE(app->StepUntil([] { return ViewMgr::Instance()->IsViewShow<NewPictureView>(); }, 30));
    engine::test::ExpectAsKept(Summary(test::ToldEvents().substr(before)), "modes/played-level.txt");
}

} // namespace
} // namespace vistoro
