#pragma once

#include "contentpack/Places.h"
#include "data/MainConfige.h"

namespace contentpack {

/// The folder tree of a content server: the files of all maps on the list that are drawn
/// so far, at the addresses where the game asks for them. `scrambleKey` is that of the game.
void WriteNetworkFolder(const vistoro::MainConfige& maps, const Places& places, const std::filesystem::path& folder,
    std::uint8_t scrambleKey);

} // namespace contentpack
