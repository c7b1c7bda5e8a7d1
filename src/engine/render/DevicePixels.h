#pragma once

#include "engine/render/Texture.h"

namespace engine {

/// A picture as the graphics device takes it: colours multiplied by their alpha, with
/// smaller copies for when it is seen from afar. Making one takes as long as several
/// frames have, so loads do it on other threads; handing it over is quick.
class DevicePixels {
public:
    DevicePixels() = default;
    explicit DevicePixels(Pixels picture);

    bool IsEmpty() const { return levels.empty(); }
    /// The picture itself, then each half as wide and high as the one before.
    const std::vector<Pixels>& Levels() const { return levels; }

    static void MultiplyByAlpha(Pixels& pixels);

private:
    std::vector<Pixels> levels;
};

} // namespace engine
