#pragma once

#include <cstdint>
#include <span>
#include <string>

namespace vistoro {

/// The folders of what was downloaded. Names of files there come from the level lists,
/// and so from the network: whoever writes or deletes one goes through here. What
/// ships with the game, and the player's own data, are out of its reach.
class DownloadCache {
public:
    /// Whether the name alone leads there: enough to look for a file or to read it, and quick,
    /// since the lists name tens of thousands of them.
    static bool IsNamed(const std::string& path);
    /// Whether the path, with "..", links and the like resolved, lies in one of the folders.
    static bool Holds(const std::string& path);
    /// Puts what was downloaded into its place. A folder that stands there goes, and so does a file
    /// where a folder belongs: the player would wait forever. An `engine::Failure` when it can't be
    /// written. Any thread.
    static void Write(const std::string& path, std::span<const std::uint8_t> content);
    /// For everything that deletes content, a damaged file above all: the next download brings
    /// it anew. What the cache doesn't hold stays, with an error line; a missing file is fine.
    static void Delete(const std::string& path);
};

} // namespace vistoro
