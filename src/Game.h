#pragma once

#include "engine/app/App.h"

namespace vistoro {

/// Registers every class that scenes, templates and tables find by name.
void RegisterGameTypes();

/// How the game starts, in a window as in a test.
engine::AppOptions GameOptions();

} // namespace vistoro
