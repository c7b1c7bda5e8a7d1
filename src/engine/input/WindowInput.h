#pragma once

namespace engine {

/// Brings in what the player does to the window: mouse, fingers, wheel and keys.
class WindowInput {
public:
    static void Begin(); ///< once, when the window is open
};

} // namespace engine
