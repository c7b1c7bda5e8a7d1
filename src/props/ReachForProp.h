#pragma once

#include "core/GameTypes.h"

namespace vistoro {

/// The player reaches for a prop in a level. False: there is none, and the store opens instead.
bool ReachForProp(PropsType prop);

} // namespace vistoro
