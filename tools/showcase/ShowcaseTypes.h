#pragma once

namespace showcase {

/// Registers this folder's components, so that the scene can name them.
void RegisterShowcaseTypes();

} // namespace showcase
