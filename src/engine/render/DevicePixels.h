#pragma once

#include "engine/render/Texture.h"

namespace engine {

/// A picture as the graphics device takes it: colours multiplied by their alpha, with
/// smaller copies for when it is seen from afar. Making one takes as long as several
/// frames have, so loads do it on other threads; handing it over is quick.
///
/// Files hold the plain picture only: with its copies a map would be three quarters larger, to
/// save a millisecond a tile. Nor are pictures compressed for the device, which would take
/// an eighth of the memory (DXT1): outlines fray, and scenery that is drawn once more over
/// a hidden thing would look cleaner than all around it.
class DevicePixels {
public:
    DevicePixels() = default;
    explicit DevicePixels(Pixels picture);
    static DevicePixels Alone(Pixels picture); ///< without smaller copies, colours as they are

    bool IsEmpty() const { return levels.empty(); }
    /// The picture itself, then each half as wide and high as the one before.
    const std::vector<Pixels>& Levels() const { return levels; }

    static void MultiplyByAlpha(Pixels& pixels);

private:
    std::vector<Pixels> levels;
};

} // namespace engine
