#pragma once

#include "core/Singleton.h"
#include "data/EventsTypesLevelConfig.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/types/Callback.h"
#include "engine/types/DateTime.h"
#include "modes/events/ThemeTypeMgr.h"

#include <optional>
#include <vector>

namespace vistoro {

struct EventCacheNextMap;
struct EventsConfigFetchedEvent;

/// The levels of one events day, in the order of play.
struct EventsTodayLevelsData {
    static void Describe(engine::Type<EventsTodayLevelsData>& type);

    int TheLargestStar = 0; ///< the best chest that was won, 0 to 3
    std::vector<EventLevelData> EventLevelDatas;
    std::int64_t drawn = 0; ///< when; tells these levels from all others
    EThemeType theme = EThemeType::none; ///< that they belong to; none in old files
};

/// A run through the levels of one events day, which it keeps even when the next one begins.
struct EventsRun {
    engine::DateTime day; ///< see `EventsDay`
    int chests = 0; ///< of that day that were won before
};

/// Draws the levels of an events day and remembers which chests were won.
class EventsLevelsDataMgr : public Singleton<EventsLevelsDataMgr>, public engine::Tracked {
public:
    void Init() override;

    /// Loads the lists and today's levels, once. That takes some frames: see `OnInitialized`.
    void Initialize();
    bool Initialized() const { return isInitialized; }
    engine::Event<> OnInitialized; ///< each listener is called once

    /// None while no list has levels for today's theme. Looks at the clock first.
    const EventsTodayLevelsData* GetTodayLevelsData();

    EventsRun BeginRun();
    /// Each chest that the day didn't have yet is owed to the player from now on, under `ChestCategory`.
    void EndRun(const EventsRun& run, int stars);
    static std::string ChestName(int grade); ///< for analytics: "one"
    static std::string ChestCategory(int grade) { return "daily_events_chest_" + ChestName(grade); }

    void ForceRefreshTodayLevelData(); ///< other levels, and all chests again

    // For developers.

    static std::vector<EventLevelData>
    LevelsOfTheme(); ///< all that today can draw from; empty before the lists are loaded
    void SetTodayLevelData(int level1, int level2, int level3); ///< places in that list
    static void ForgetLastLook(); ///< at the next one a new day has begun

private:
    engine::Task<> Load();
    void JudgeItIsANewDay();
    void ResetEventsTodayLevelsData();
    void InitEventsTodayLevelsData();
    void CheckLevelCount();
    void OnConfigFetched(const EventsConfigFetchedEvent&) { CheckLevelCount(); }
    void OnCacheNextMap(const EventCacheNextMap& event);
    void Begin(EventsTodayLevelsData levels); ///< and fetches their files
    void Save() const;

    std::optional<EventsTodayLevelsData> today;
    engine::Routine loading;
    bool isInitialized = false;
};

} // namespace vistoro
