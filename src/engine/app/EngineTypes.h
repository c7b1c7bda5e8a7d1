#pragma once

namespace engine {

/// Registers every engine class that templates and scenes may name.
void RegisterEngineTypes();

} // namespace engine
