#pragma once

#include "services/analytics/LevelPlace.h"

#include <cstdint>
#include <string>

/// How events write the level that they are about. Some write the same level in another way than others do.
/// The publisher's reports depend on each form, so none of them may change.
namespace vistoro::event_forms {

/// "main", "match", "daily_events", "bonus", "tobble"; "none" for challenges and outside levels.
std::string CategoryOf(GameType type);
/// The same with "pre_" for a premium map, or "challenges_balloon".
std::string CategoryOf(const LevelPlace& place);
/// The same, but "challenge_balloon".
std::string SingularCategoryOf(const LevelPlace& place);
/// The same, but challenges count as "main".
std::string MapCategoryOf(const LevelPlace& place);
/// "challenge_balloon", and premium maps like all others.
std::string PlainCategoryOf(const LevelPlace& place);

std::string NameOf(ChallengeType type); ///< "balloon"
std::string NameOf(PropsType prop); ///< "hint" for magnifiers

int RunningLevelOf(const LevelPlace& place); ///< the player's count of levels; Where-is has none
std::int64_t Milliseconds(double seconds);
const char* TrueOrFalse(bool flag);
const char* OnOrOff(bool flag);

} // namespace vistoro::event_forms
