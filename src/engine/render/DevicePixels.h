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
    /// `finest`: how many of the largest copies are left out.
    explicit DevicePixels(Pixels picture, int finest = 0);
    static DevicePixels Alone(Pixels picture); ///< without smaller copies, colours as they are

    bool IsEmpty() const { return levels.empty(); }
    int Width() const { return width; } ///< of the picture itself
    int Height() const { return height; }
    int Finest() const { return finest; } ///< how often the first copy was halved
    /// The picture itself, unless it was left out, then each half as wide and high as the one before.
    const std::vector<Pixels>& Levels() const { return levels; }

    static constexpr int MostLevels = 4; ///< more would mix neighbours in an atlas
    static void MultiplyByAlpha(Pixels& pixels);

private:
    int width = 0, height = 0, finest = 0;
    std::vector<Pixels> levels;
};

} // namespace engine
