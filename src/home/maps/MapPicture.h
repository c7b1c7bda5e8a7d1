#pragma once

#include "engine/types/Ref.h"

namespace engine {
class RawImage;
}

namespace vistoro {

class MapAsset;

/// Shows the small picture of a map as soon as it is here.
void ShowMapPicture(const engine::Ref<engine::RawImage>& image, const engine::Ref<MapAsset>& files);

} // namespace vistoro
