#pragma once

#include "data/ChallengeTypesLevelConfig.h"
#include "data/EventsTypesLevelConfig.h"
#include "data/MainConfige.h"
#include "data/WhereIsTypesLevelConfig.h"

#include <memory>
#include <span>
#include <string>

namespace vistoro {

struct AllConfigData;

/// The lists of all levels, as far as they have been read.
struct LevelLists {
    std::shared_ptr<const MainConfige> normal, premium, normalAndPremium;
    std::shared_ptr<const ChallengeTypesLevelConfig> challenge;
    std::shared_ptr<const WhereIsTypesLevelConfig> whereIs;
    std::shared_ptr<const EventsTypesLevelConfig> events;
};

/// What is to know of one list: its name, how its text is read, where it is stored.
struct LevelListKind {
    const char* name; ///< of the shipped copy
    /// On a worker: long ones take a while. Whatever is wrong is raised.
    void (*read)(LevelLists& lists, const std::string& text);
    std::string AllConfigData::*data;
    std::string AllConfigData::*generation;

    static const LevelListKind Normal, Premium, Events, Challenge, WhereIs;
    static std::span<const LevelListKind* const> All();
};

} // namespace vistoro
