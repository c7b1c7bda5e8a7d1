#pragma once

#include "contentpack/Cache.h"
#include "engine/render/Texture.h"

#include <string>

namespace contentpack {

/// Draws a vector picture at `scale` pixels per unit of its own. Raises a failure
/// that names `source`.
engine::Pixels DrawSvg(std::span<const std::uint8_t> svg, double scale, const std::string& source);

/// A drawn SVG, or a PNG or JPEG as it is.
engine::Pixels MakePicture(const Cache& cache, const Bytes& file, double scale, const std::string& source);

} // namespace contentpack
