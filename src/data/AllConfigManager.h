#pragma once

#include "data/LevelLists.h"
#include "engine/async/Task.h"

namespace vistoro {

/// The lists of all levels. They are in memory before the splash screen ends: the ones
/// that were fetched last, or else those that ship with the game. Newer ones, which
/// `LevelListsUpdate` fetches in the background, count from the next load on. Reading them takes a
/// worker several frames; until then the old ones stay.
class AllConfigManager {
public:
    static void Init(); ///< begins the first load
    static engine::Task<> LoadData();
    static bool AllConfigLoaded(); ///< the first load has ended

    // Shared, since loading again puts new lists in their place. Null when a list is missing.
    static std::shared_ptr<const MainConfige> NormalConfige(); ///< the free maps
    static std::shared_ptr<const MainConfige> PremiumConfige();
    static std::shared_ptr<const MainConfige> NormalAndPremiumConfige(); ///< both, the free ones first
    static std::shared_ptr<const ChallengeTypesLevelConfig> challengeTypesLevelConfig();
    static std::shared_ptr<const WhereIsTypesLevelConfig> whereIsTypesLevelConfig();
    static std::shared_ptr<const EventsTypesLevelConfig> eventsTypesLevelConfig(); ///< after `LoadEvents`

    /// The daily events load their list themselves, when they are needed.
    static engine::Task<> LoadEvents();

    static bool IsDebug(); ///< developers play with lists of their own
    static const char* GetMarkString(); ///< what is stored is named after it
    static std::string StoredPath(); ///< of the lists that were fetched last, an `AllConfigData`
};

} // namespace vistoro
