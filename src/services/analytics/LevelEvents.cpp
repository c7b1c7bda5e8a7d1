/*
 * Builds the events about a player's way through levels and sends them through `EventLog`. The
 * category of a level comes from the forms in `event_forms`, and events differ in which form they
 * take for the same level. Only the milestones and the first gestures touch the preferences, where
 * they remember what has been told. A passed level runs from `LevelEnd` on into the milestones.
 */
#include "services/analytics/LevelEvents.h"

#include "engine/storage/Preferences.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Format.h"
#include "services/analytics/EventForms.h"

#include <array>

namespace vistoro {

using engine::Preferences;
using namespace event_forms;

namespace {

constexpr int MaxMilestones = 20; // of a player

/// As `level_start` and `level_end` count levels.
int NumberOf(const LevelPlace& place)
{
    // The index counts from 0, so index 4 is told as 5.
    return place.gameType == GameType::WhereIs ? 0 : place.index + 1;
}

/// The first levels that a player passes are told one by one.
void TellMilestone(const LevelPlace& place, int homePosition)
{
    // Other modes neither send a milestone nor use up one of the count.
    if (place.gameType != GameType::FindIt && place.gameType != GameType::Match) {
        return;
    }
    constexpr const char* CountKey = "LevelEndSuccessCurrentCount";
    const bool isPremium = place.eMainType == EMainType::Advanced;
    // The milestone's category is made from the enum's name, not from the words of `CategoryOf`
    // such as "main".
    const std::string type = engine::EnumName(place.gameType);
    // Premium maps are remembered by their ID, free ones by their place on the home screen. These
    // keys stay in the preferences of players, so another way to build them would count levels
    // again that were already told.
    const std::string key = type + "_" + (isPremium ? place.mapID : std::to_string(homePosition));
    const int count = Preferences::GetInt(CountKey);
    // Passing the same level again tells nothing. Both game types share one count: at 0 the event
    // is "level_end_success_1", at 19 it is "level_end_success_20", and from 20 on there are no
    // more.
    if (Preferences::GetInt(key) > 0 || count >= MaxMilestones) {
        return;
    }
    Preferences::SetInt(key, 1);
    Preferences::SetInt(CountKey, count + 1);
    EventLog::LogEvent(
        "level_end_success_" + std::to_string(count + 1), { { "item_category", (isPremium ? "pre_" : "") + type } });
}

// Doesn't look at the preference itself, so a caller has to ask `IS_FIRST_DRAG` or `IS_FIRST_ZOOM`
// first, or the event goes out again.
void TellFirst(const char* event, const char* key, const LevelPlace& place, double time)
{
    // Leaving before the preference is cleared keeps the gesture open, so that it can still be
    // told in a later level of another mode.
    if (place.gameType == GameType::Challenge) {
        return;
    }
    Preferences::SetInt(key, 0);
    EventLog::LogEvent(event,
        { { "item_category", CategoryOf(place.gameType) }, { "item_id", place.mapID },
            { "duration", Milliseconds(time) } });
}

} // namespace

// On the way into a level.

void LevelEvents::SelectContent(const LevelPlace& place)
{
    // The singular form: a balloon challenge is "challenge_balloon" here, but "challenges_balloon"
    // in `level_start` and `level_end`.
    LogEvent("select_content", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void LevelEvents::ChallengesSelectContent(const LevelPlace& place, bool isFromHome)
{
    LogEvent("challenges_select_content",
        { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID },
            { "item_name", isFromHome ? "home" : "list" } });
}

void LevelEvents::ChallengePopClk(const std::string& name)
{
    LogEvent("challenge_pop_clk", { { "item_name", name } });
}

void LevelEvents::ChallengeTutorialClk(const LevelPlace& place)
{
    LogEvent("challenges_tutorial_clk", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void LevelEvents::HpOut(const LevelPlace& place)
{
    LogEvent("hp_out", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void LevelEvents::DailyEventsPopupClk(const std::string& id)
{
    LogEvent("daily_events_popup_clk", { { "item_id", id } });
}

void LevelEvents::DownloadingPopupImp(const LevelPlace& place)
{
    LogEvent("downloading_popup_imp", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void LevelEvents::NoWifiPopupImp(const LevelPlace& place)
{
    // Unlike the popup for downloads, this one doesn't mark premium maps with "pre_".
    LogEvent("no_wifi_popup_imp", { { "item_category", PlainCategoryOf(place) }, { "item_id", place.mapID } });
}

void LevelEvents::LevelChoose(int index, LevelChooseAct act, int option)
{
    LogEvent("level_choose", { { "index", index }, { "act", engine::EnumName(act) }, { "option", option } });
}

// A level.

void LevelEvents::LevelLoading(const LevelPlace& place, double duration, int levelNumber)
{
    // The duration goes out as text and may have a fraction, unlike the whole numbers from
    // `Milliseconds`: 1.0625 seconds become "1062.5".
    Talvo::EventData data { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID },
        { "duration", engine::Format("{0}", static_cast<float>(duration * 1000)) } };
    // Outside a day of events the number is 0, and the field is left out rather than sent as 0.
    if (levelNumber > 0) {
        data.emplace_back("level_no", levelNumber);
    }
    LogEvent("level_loading", data);
}

void LevelEvents::LevelStart(const LevelPlace& place, bool isContinue, StartType startType, int playCount)
{
    // The value of `StartType` is the position in this array, so both must keep the same order.
    // `at` throws for a value beyond the last name. The texts are written out because `continue`
    // is a keyword, which the enum can only have as `continue_`.
    constexpr std::array StartNames { "replay", "play", "continue" };
    const int number = NumberOf(place);
    const char* const start = StartNames.at(static_cast<std::size_t>(startType));
    // Both branches send the same eight fields with the same values. Only the order differs:
    // challenges and events begin with the level's name and number.
    if (place.gameType == GameType::Challenge || place.gameType == GameType::Events) {
        LogEvent("level_start",
            { { "level_name", place.mapID }, { "level", number }, { "item_category", CategoryOf(place) },
                { "item_id", place.mapID }, { "no_id", number }, { "play_count", playCount },
                { "continue", TrueOrFalse(isContinue) }, { "start_type", start } });
    } else {
        LogEvent("level_start",
            { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "no_id", number },
                { "level", number }, { "level_name", place.mapID }, { "play_count", playCount },
                { "continue", TrueOrFalse(isContinue) }, { "start_type", start } });
    }
}

void LevelEvents::LevelEnd(
    const LevelPlace& place, LevelResult result, double time, double levelDuration, int revive, int homePosition)
{
    const int number = NumberOf(place);
    Talvo::EventData data;
    if (place.gameType == GameType::Challenge) {
        data = { { "level_name", place.mapID }, { "level", number }, { "item_category", CategoryOf(place) },
            { "item_id", place.mapID }, { "no_id", number }, { "result", engine::EnumName(result) } };
    } else {
        // For events levels `no_id` is the index from 0, while `level` counts from 1: index 2
        // gives 2 and 3. `level_start` sends 3 for both, so the two events can't be matched by
        // `no_id` in this mode.
        data = { { "item_category", CategoryOf(place) }, { "item_id", place.mapID }, { "level_name", place.mapID },
            { "result", engine::EnumName(result) },
            { "no_id", place.gameType == GameType::Events ? place.index : number }, { "level", number } };
    }
    // These fields follow in the same order for all modes.
    data.emplace_back("duration", Milliseconds(time));
    data.emplace_back("level_duration", Milliseconds(levelDuration));
    data.emplace_back("revive", revive);
    LogEvent("level_end", data);
    // Comes after `level_end` is sent, so the milestone follows the end of its level. Failed or
    // left levels don't count.
    if (result == LevelResult::success) {
        TellMilestone(place, homePosition);
    }
}

void LevelEvents::DailyEventsStart(const std::string& sceneID, int levelNumber)
{
    LogEvent("daily_events_start", { { "level_name", sceneID }, { "level_no", levelNumber } });
}

void LevelEvents::DailyEventsEnd(const std::string& sceneID, int levelNumber, bool isSuccess, double time)
{
    LogEvent("daily_events_end",
        { { "level_name", sceneID }, { "level_no", levelNumber }, { "result", isSuccess ? "success" : "exit" },
            { "duration", Milliseconds(time) } });
}

void LevelEvents::TreasureFind(const LevelPlace& place, const std::string& treasureID, engine::Vector2 position)
{
    // The coordinate is one text with two decimals: x 1.5 and y -2 become "(1.50, -2.00)".
    LogEvent("treasure_find",
        { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID }, { "treasure_id", treasureID },
            { "treasure_coordinate", engine::Format("({0:.2f}, {1:.2f})", position.x, position.y) } });
}

// The very first gestures.

bool LevelEvents::IS_FIRST_DRAG()
{
    // A missing preference reads as 1, so a new player's first drag is still to be told;
    // `FirstDrag` stores 0.
    return Preferences::GetInt("IS_FIRST_DRAG", 1) == 1;
}

bool LevelEvents::IS_FIRST_ZOOM()
{
    return Preferences::GetInt("IS_FIRST_ZOOM", 1) == 1;
}

void LevelEvents::FirstDrag(const LevelPlace& place, double time)
{
    TellFirst("first_drag", "IS_FIRST_DRAG", place, time);
}

void LevelEvents::FirstZoom(const LevelPlace& place, double time)
{
    TellFirst("first_zoom", "IS_FIRST_ZOOM", place, time);
}

// The quarters of a map.

void LevelEvents::NewZoneUnlockImp(const std::string& mapID, int area)
{
    LogEvent("new_zone_unlock_imp", { { "item_id", mapID }, { "zone", area } });
}

void LevelEvents::NewZoneUnlockClk(const std::string& mapID, int area)
{
    LogEvent("new_zone_unlock_clk", { { "item_id", mapID }, { "zone", area } });
}

void LevelEvents::NewZoneUnlockClose(const std::string& mapID, int area)
{
    // The zone is a text here, but a number in the other two events about unlocking.
    LogEvent("new_zone_unlock_close", { { "item_id", mapID }, { "zone", std::to_string(area) } });
}

void LevelEvents::FirstLevelClk(const std::string& mapID, int area)
{
    constexpr std::array Events { "firstlevel_1st_clk", "firstlevel_2nd_clk", "firstlevel_3rd_clk" };
    // Area 2 gives position 0 and area 4 gives position 2. Area 1 would give -1, which turns into
    // a huge unsigned number, so the one comparison keeps out areas that are too low as well as
    // too high.
    if (const auto event = static_cast<std::size_t>(area - 2); event < Events.size()) {
        LogEvent(Events[event], { { "item_category", CategoryOf(GameType::FindIt) }, { "item_id", mapID } });
    }
}

void LevelEvents::AreaTipsHintAnalyticsEvent(int count)
{
    LogEvent("zone_hint", { { "num", count } });
}

// After a level.

void LevelEvents::SettlementImp(const std::string& mapID, MapDownloadStep step)
{
    LogEvent("settlement_imp", { { "item_id", mapID }, { "step", engine::EnumName(step) } });
}

void LevelEvents::NewPictureUnlockImp(const LevelPlace& next, bool toNextLevel)
{
    LogEvent("new_picture_unlock_clk",
        { { "item_category", CategoryOf(next) }, { "item_id", next.mapID },
            { "item_name", toNextLevel ? "level" : "home" } });
}

void LevelEvents::NewPictureHomeClk(const LevelPlace& place)
{
    LogEvent("new_picture_home_clk", { { "item_category", SingularCategoryOf(place) }, { "item_id", place.mapID } });
}

void LevelEvents::EventsRewardChestView(int grade)
{
    // Grades other than 2 and 3 count as the first. Grade 2 gives the screen "reward_chest_two"
    // with the class "RewardChestTwoView".
    const char* const name = grade == 2 ? "two" : grade == 3 ? "three" : "one";
    const char* const view = grade == 2 ? "Two" : grade == 3 ? "Three" : "One";
    SetCurrentScreen(std::string("reward_chest_") + name, std::string("RewardChest") + view + "View");
}

} // namespace vistoro
