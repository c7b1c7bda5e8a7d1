#pragma once

namespace vistoro {

/// Makes the classes of this folder known to scenes, templates and tables.
void RegisterDebugTypes();

} // namespace vistoro
