/*
 * Lets a developer choose the theme of the day and its three levels, and press two buttons that
 * act on a running events level. The places `level1` to `level3` are the shared state: the console
 * edits them, `GetCurLevelIndex` fills them from today's data, `EventsLevel` shows the scenes they
 * stand for and `CreateEventsLevel` passes them on. Setting the theme and refreshing it are two
 * steps: the property stores the type, then `SwitchThemeType` refreshes whatever type is current.
 */
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "debug/Subjects.h"
#include "engine/types/Format.h"
#include "level/LevelManager.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/events/MapLevelEvents.h"
#include "modes/events/ThemeTypeMgr.h"

#include <algorithm>

namespace vistoro {

namespace {

/// Today's theme and levels. Levels are places in the theme's list, from 0.
class EventsOptions {
public:
    static void Describe(engine::Type<EventsOptions>& type)
    {
        constexpr const char* Group = "Events模式";
        type.Property(
                "ThemeType", [](const EventsOptions&) { return ThemeTypeMgr::Instance().CurDayType(); },
                [](EventsOptions&, EThemeType theme) { ThemeTypeMgr::Instance().SetCurDayType(theme); })
            .Category(Group)
            .Label("当前events的主题类型");
        type.Property("EventsLevel", &EventsOptions::EventsLevel)
            .Category(Group)
            .Label("当前主题类型总共多少关卡，和生成的关卡的id");
        type.Field("Level1", &EventsOptions::level1).Category(Group).Label("关卡1");
        type.Field("Level2", &EventsOptions::level2).Category(Group).Label("关卡2");
        type.Field("Level3", &EventsOptions::level3).Category(Group).Label("关卡3");
        type.Property(
                "CreateEventsAllLevel", [](const EventsOptions& options) { return options.isShowEventsAllLevel; },
                &EventsOptions::CreateEventsAllLevel)
            .Category(Group)
            .Label("生成当前主题所有关卡");
        type.Operation("SwitchThemeType", &EventsOptions::SwitchThemeType)
            .Category(Group)
            .Label("切换为当前的主题类型,并生成随机关卡");
        type.Operation("GetCurLevelIndex", &EventsOptions::GetCurLevelIndex)
            .Category(Group)
            .Label("获取当前生成的关卡下标");
        type.Operation("CreateEventsLevel", &EventsOptions::CreateEventsLevel)
            .Category(Group)
            .Label("生成当前的关卡的配置");
        type.Operation("ShowEventsAllTre", &EventsOptions::ShowEventsAllTre)
            .Category(Group)
            .Label("(局内)显示events所有的宝藏");
        type.Operation("ShowEventsAllTreCircle", &EventsOptions::ShowEventsAllTreCircle)
            .Category(Group)
            .Label("(局内)显示events所有的宝藏的圈");
    }

private:
    // Must match the number of `level` fields: it also bounds the writes into the array of
    // pointers in `GetCurLevelIndex`.
    static constexpr std::size_t LevelsOfDay = 3;

    std::string EventsLevel() const
    {
        const std::vector<EventLevelData> levels = EventsLevelsDataMgr::LevelsOfTheme();
        // The places are plain numbers from the console and may be negative. They are compared as
        // `int`, because -1 turned into `std::size_t` would be a huge index.
        const auto isThere = [&](int place) { return place >= 0 && place < static_cast<int>(levels.size()); };
        // One bad place empties the whole text. With 10 levels the places 0 to 9 count; a 10 or a
        // -1 in one field hides the other two as well.
        if (levels.size() < LevelsOfDay || !isThere(level1) || !isThere(level2) || !isThere(level3)) {
            return {};
        }
        const auto scene = [&](int place) { return levels[static_cast<std::size_t>(place)].scene_id; };
        return engine::Format(
            "总共多少关卡:{0}\t1:{1} 2:{2} 3:{3}", levels.size(), scene(level1), scene(level2), scene(level3));
    }

    void CreateEventsAllLevel(bool isOn)
    {
        const std::size_t count = EventsLevelsDataMgr::LevelsOfTheme().size();
        // A theme without levels keeps the switch off even when it is turned on, and today's
        // levels stay as they are.
        isShowEventsAllLevel = isOn && count > 0;
        if (isShowEventsAllLevel) {
            // The count is in place before the refresh is asked for: a theme with 12 levels sets
            // 12 here, then refreshes.
            GameConfig::GetConfig<EventsRemoteConfig>()->number_of_events_levels = static_cast<int>(count);
            EventsLevelsDataMgr::Instance().ForceRefreshTodayLevelData();
        }
    }

    void SwitchThemeType()
    {
        ThemeTypeMgr& themes = ThemeTypeMgr::Instance();
        themes.RefreshGivenType(themes.CurDayType());
    }

    void GetCurLevelIndex()
    {
        const EventsTodayLevelsData* today = EventsLevelsDataMgr::Instance().GetTodayLevelsData();
        const std::vector<EventLevelData> levels = EventsLevelsDataMgr::LevelsOfTheme();
        // Pointers to the fields, so that the loop can write the first, second and third by index.
        int* const places[] = { &level1, &level2, &level3 };
        // Without data for today the loop doesn't start. If today has only two levels, `level3`
        // keeps the number it had.
        for (std::size_t i = 0; today != nullptr && i < std::min(today->EventLevelDatas.size(), LevelsOfDay); ++i) {
            // Today's levels are matched to the theme's list by scene id. The third entry of the
            // list gives 2; a scene that the list doesn't have gives -1, for which `EventsLevel`
            // shows nothing.
            const auto level = std::ranges::find(levels, today->EventLevelDatas[i].scene_id, &EventLevelData::scene_id);
            *places[i] = level == levels.end() ? -1 : static_cast<int>(level - levels.begin());
        }
    }

    void CreateEventsLevel() { EventsLevelsDataMgr::Instance().SetTodayLevelData(level1, level2, level3); }

    /// The running level. Raises when none of this kind runs.
    static MapLevelEvents& Running()
    {
        const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
        // The cast gives null for a level of another kind, so that case and the case of no open
        // level end in the same exception.
        auto* level = shell ? dynamic_cast<MapLevelEvents*>(shell->MapLevelBase()) : nullptr;
        if (level == nullptr) {
            throw engine::InvalidOperation("No events level is open");
        }
        return *level;
    }
    void ShowEventsAllTre()
    {
        // Comes before `Hide`: when `Running` raises, the console stays open.
        Running().ClickedShowAllTre();
        engine::OptionsConsole::Hide();
    }
    void ShowEventsAllTreCircle()
    {
        Running().AllTreasuresAddCircle();
        engine::OptionsConsole::Hide();
    }

    int level1 = 0, level2 = 0, level3 = 0;
    bool isShowEventsAllLevel = false;
};

} // namespace

void AddEventsOptions()
{
    AddOptions<EventsOptions>();
}

} // namespace vistoro
