#pragma once

#include <string>

namespace vistoro {

/// The first free map: there a new player learns the props, one after the other.
class FirstMap {
public:
    static std::string Id(); ///< empty before the level lists are there
    static bool IsPassed(); ///< in Find-it, at any time
    static int FindCount(); ///< in its present Find-it play; 0 before the level lists are there
};

} // namespace vistoro
