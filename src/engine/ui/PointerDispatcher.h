#pragma once

namespace engine {

/// Hands the frame's touches to the components of views: step 3 of a frame. What
/// they mean there is told in `PointerEvents.h`.
class PointerDispatcher {
public:
    static void Run();
};

} // namespace engine
