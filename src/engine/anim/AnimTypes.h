#pragma once

namespace engine {

/// Registers the classes of this folder that templates and data may name.
void RegisterAnimTypes();

} // namespace engine
