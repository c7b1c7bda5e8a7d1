#pragma once

#include "engine/types/Ref.h"

namespace engine {
class Object;
}

namespace vistoro {

class MapLevelBase;

/// What a magnifier does in every mode: the camera travels to the thing and comes close, a
/// circle shows where it is, and finding it takes the circle away. Nothing without a target.
bool ShowWithMagnifier(const MapLevelBase& level, const engine::Ref<engine::Object>& target);

} // namespace vistoro
