#pragma once

#include "engine/async/Task.h"

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <vector>

/// The framework that the game grew out of.
namespace TalvoFramework {

/// Whole files and folders, by full path. A missing file reads as none, and
/// writing reports a failure in the game log and goes on.
class FileUtil {
public:
    static void DeleteDir(const std::string& folder); ///< with everything in it
    static void CreateDir(const std::string& folder, bool clean = false); ///< with its parents; `clean` empties it
    /// Leaves out files whose names begin with "." or "~".
    static void CopyDir(const std::string& source, const std::string& destination);

    static bool Exists(const std::string& path);
    static void DeleteFile(const std::string& path); ///< nothing when there is none
    static std::optional<std::vector<std::uint8_t>> ReadFile(const std::string& path);
    static engine::Task<std::optional<std::vector<std::uint8_t>>> ReadFileAsync(std::string path);
    static void WriteFile(const std::string& path, std::span<const std::uint8_t> bytes);
    static void WriteFile(const std::string& path, const std::string& text);
    /// On its way to the disk when the task begins; it ends when the file is written.
    static engine::Task<> WriteFileAsync(std::string path, std::string text);
    static engine::Task<> WriteFileAsync(std::string path, std::vector<std::uint8_t> bytes);
};

} // namespace TalvoFramework
