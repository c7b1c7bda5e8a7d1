#pragma once

#include "contentpack/Places.h"
#include "data/LevelData.h"

namespace contentpack {

/// The folder tree of a content server: the files of all these maps at the addresses where the game
/// asks for them. `scrambleKey` is that of the game.
void WriteNetworkFolder(const std::vector<vistoro::LevelData>& maps, const Places& places,
    const std::filesystem::path& folder, std::uint8_t scrambleKey);

/// Where the server keeps what the game asks for at this address. The folder there is made.
std::filesystem::path ServerPath(const std::filesystem::path& folder, const std::string& address);

/// The level lists of that server, and in "remote_values.json" what tells the game of them.
/// `lists` is the folder of the shipped ones: a game that runs learns of every change there.
void WriteLevelLists(const std::filesystem::path& lists, const std::filesystem::path& folder);

} // namespace contentpack
