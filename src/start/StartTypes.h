#pragma once

namespace vistoro {

/// Makes the classes of this folder known to scenes, templates and tables.
void RegisterStartTypes();

/// Makes the sections of the remote configuration known, in the order in which they
/// are created at the start of the program.
void RegisterRemoteConfigs();

} // namespace vistoro
