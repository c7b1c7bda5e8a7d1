#pragma once

#include "engine/types/Callback.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

/// The user's own pictures.
class Gallery {
public:
    /// Saves an encoded picture in an album, replacing one of the same name. Both
    /// are plain names, no paths. The notice comes in a later frame.
    static void Save(std::string album, std::string fileName, std::vector<std::uint8_t> picture,
        Callback<void(bool succeeded, const std::string& path)> notice = {});
};

} // namespace engine
