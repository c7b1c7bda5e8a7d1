#pragma once

#include "player/Command.h"

#include <span>

namespace player {

struct CommandGroup {
    enum When { Anytime, BeforeStart, Playing }; ///< the last ones start the game if need be

    std::string_view title;
    When when;
    std::span<const Command> commands;
};

/// Everything that a script can say. A line is the first of these whose form it has.
std::span<const CommandGroup> AllCommands();

} // namespace player
