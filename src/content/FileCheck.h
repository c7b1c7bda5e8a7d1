#pragma once

#include <cstdint>
#include <functional>
#include <span>

namespace vistoro {

/// Raises an `engine::Failure` when the bytes of a file aren't what they should be. Runs on a
/// worker. Every download passes one before it counts: a damaged file that got into the cache
/// would stay there, since nobody asks for a file that exists.
using FileCheck = std::function<void(std::span<const std::uint8_t>)>;

/// One for each kind of file that levels need.
class FileChecks {
public:
    static FileCheck LevelBundle(); ///< plain or scrambled
    static void PictureBundle(std::span<const std::uint8_t> file); ///< thumbnails and whole maps
    static void Picture(std::span<const std::uint8_t> file); ///< a plain image
    static void FinditLevel(std::span<const std::uint8_t> file); ///< what is hidden, and where
    static void JsonText(std::span<const std::uint8_t> file);
};

} // namespace vistoro
