#pragma once

#include <string>

namespace vistoro {

/// The first free map in the order of this player: there they learn the props, one after the other.
/// Others may begin with another map by now.
class FirstMap {
public:
    static std::string Id(); ///< empty before the level lists are there
    static bool IsPassed(); ///< in Find-it, at any time; the publisher may have taken it back since
    static int FindCount(); ///< in its present Find-it play; 0 before the level lists are there
};

} // namespace vistoro
