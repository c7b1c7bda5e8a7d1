#pragma once

#include <vector>

namespace contentpack {

/// Turns what is sent into a room into what comes back from it: soft reflections that
/// fade. `size` from 0 (a cupboard) to 1 (a hall). The sound grows by its tail; in a
/// loop the tail is heard at the beginning instead.
void AddRoom(std::vector<float>& left, std::vector<float>& right, double size, bool isLoop);

} // namespace contentpack
