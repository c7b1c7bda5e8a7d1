#pragma once

#include "engine/types/Ref.h"

#include <string>

namespace engine {
class Label;
}

namespace vistoro {

/// Shows what a map is called, in the player's language even when that changes.
void ShowMapName(const engine::Ref<engine::Label>& label, const std::string& map);

} // namespace vistoro
