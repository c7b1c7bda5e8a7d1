#pragma once

#include "engine/types/Ref.h"

#include <vector>

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Places elements side by side, in their present widths, around the middle of their
/// parent, beginning where reading does. `spaces` are the gaps after each; where they run out, the first one counts.
/// Inactive elements keep their room.
void CenterRow(const std::vector<engine::Ref<engine::RectTransform>>& row, const std::vector<float>& spaces);

} // namespace vistoro
