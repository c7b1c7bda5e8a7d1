#pragma once

namespace vistoro {

/// Hands all options to the console, which players never get to see: `DebugEntry` and the
/// settings' hidden button open it.
void RegisterDeveloperOptions();

} // namespace vistoro
