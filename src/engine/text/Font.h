#pragma once

#include "engine/assets/Asset.h"

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

/// One font file. Labels do not pick it themselves: they name a chain of fonts,
/// and each letter comes from the first one that has it (see `FontChain`).
class Font : public Asset {
public:
    ~Font() override;

    /// Empty, with one error line naming it, when the file is no font.
    static Ref<Font> FromFile(std::vector<std::uint8_t> file, std::string name);

    struct Face; ///< what the font libraries keep
    Face& GetFace() const { return *face; }

private:
    Font();
    std::unique_ptr<Face> face;
};

} // namespace engine
