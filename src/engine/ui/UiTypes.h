#pragma once

namespace engine {

/// Everything of this folder that templates may name: graphics, layout, controls.
void RegisterUiTypes();

} // namespace engine
