#pragma once

#include "contentpack/Cache.h"
#include "engine/render/Texture.h"

#include <string>

namespace contentpack {

/// Draws a vector picture at `scale` pixels per unit of its own. Raises a failure
/// that names `source`. With `part`, only the element "#id" where it stands in the picture.
engine::Pixels DrawSvg(
    std::span<const std::uint8_t> svg, double scale, const std::string& source, const std::string& part = {});

/// What each of the elements "#id" covers, outlines included, in the picture's units.
std::vector<engine::Rect> MeasureSvg(
    std::span<const std::uint8_t> svg, const std::vector<std::string>& parts, const std::string& source);

/// A drawn SVG, or a PNG or JPEG as it is.
engine::Pixels MakePicture(const Cache& cache, const Bytes& file, double scale, const std::string& source);

} // namespace contentpack
