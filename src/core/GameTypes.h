#pragma once

#include "engine/types/EnumNames.h"

namespace vistoro {

// The numbers and names of all of these stand in files, records and events.

/// How a level is played. Records carry the member names.
enum class GameType { None = 0, FindIt = 1, Match = 2, Challenge = 3, Events = 4, Coin = 5, WhereIs = 6 };

/// The same modes, counted from 0.
enum class ELevelType { Find_It = 0, Match = 1, Challenge = 2, Events = 3, Coin = 4, WhereIs = 5 };

/// Which list a map belongs to: the free one, or that of the premium maps.
enum class EMainType { Free = 0, Advanced = 1 };

enum class ChallengeType { None = 0, Balloon = 1, Thief = 2, Puppies = 3, Diamond = 4 };

/// What the player collects, also as ids of rewards.
enum class PropsType { Coin = 90000, Magnifier = 90001, Hourglasses = 90002, Battery = 90003, Compass = 90004 };

} // namespace vistoro

template <> struct engine::EnumRange<vistoro::PropsType> {
    static constexpr int First = 90000;
    static constexpr int Last = 90010;
};
