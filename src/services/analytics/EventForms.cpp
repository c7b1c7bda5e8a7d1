/*
 * Turns level places, prop types, flags and durations into the texts and numbers that events
 * carry. The form for a game type gives the base word, the form for a place puts "pre_" or a
 * challenge's name to it, and the other category forms choose between these, differing mainly in
 * how they treat challenges.
 */
#include "services/analytics/EventForms.h"

#include "core/TextTools.h"

#include <algorithm>

namespace vistoro::event_forms {

namespace {

std::string Premium(const LevelPlace& place)
{
    return place.eMainType == EMainType::Advanced ? "pre_" : "";
}

} // namespace

std::string CategoryOf(GameType type)
{
    switch (type) {
    case GameType::FindIt:
        return "main";
    case GameType::Match:
        return "match";
    case GameType::Events:
        return "daily_events";
    case GameType::Coin:
        return "bonus";
    case GameType::WhereIs:
        return "tobble";
    // Without a default case, a compiler can warn when a new game type isn't handled here.
    case GameType::None:
    case GameType::Challenge:
        break;
    }
    return "none";
}

std::string CategoryOf(const LevelPlace& place)
{
    return place.gameType == GameType::Challenge ? "challenges_" + NameOf(place.challenge)
                                                 : Premium(place) + CategoryOf(place.gameType);
}

std::string SingularCategoryOf(const LevelPlace& place)
{
    // A challenge gets no "pre_" here, even on a premium map.
    return place.gameType == GameType::Challenge ? "challenge_" + NameOf(place.challenge) : CategoryOf(place);
}

std::string MapCategoryOf(const LevelPlace& place)
{
    return place.gameType == GameType::Challenge ? CategoryOf(GameType::FindIt) : CategoryOf(place);
}

std::string PlainCategoryOf(const LevelPlace& place)
{
    // A premium match level is "match" here, but "pre_match" in `CategoryOf`.
    return place.gameType == GameType::Challenge ? SingularCategoryOf(place) : CategoryOf(place.gameType);
}

std::string NameOf(ChallengeType type)
{
    return LowerCase(engine::EnumName(type));
}

std::string NameOf(PropsType prop)
{
    return prop == PropsType::Magnifier ? "hint" : LowerCase(engine::EnumName(prop));
}

int RunningLevelOf(const LevelPlace& place)
{
    return place.gameType == GameType::WhereIs ? 0 : place.level;
}

std::int64_t Milliseconds(double seconds)
{
    constexpr double Most = 1e15; // a damaged record must not leave the range
    // 1.5 seconds become 1500; the cast drops what is left below a millisecond.
    return static_cast<std::int64_t>(std::clamp(seconds * 1000, -Most, Most));
}

const char* TrueOrFalse(bool flag)
{
    return flag ? "true" : "false";
}

const char* OnOrOff(bool flag)
{
    return flag ? "on" : "off";
}

} // namespace vistoro::event_forms
