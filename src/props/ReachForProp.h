#pragma once

#include "core/GameTypes.h"

namespace vistoro {

/// Whether a prop that leads to hidden things has anything to lead to. In a level that is just
/// ending it would be spent for nothing.
bool IsAnythingHidden();

/// The player reaches for a prop in a level. False: there is none, and the store opens instead.
bool ReachForProp(PropsType prop);

} // namespace vistoro
