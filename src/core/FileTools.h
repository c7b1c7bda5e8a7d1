#pragma once

#include "engine/async/Task.h"

#include <cstdint>
#include <exception>
#include <optional>
#include <span>
#include <string>
#include <vector>

namespace vistoro {

/// The game's own files, by full path. Reading a file that isn't there fails;
/// writing and deleting report a failure and go on, since no screen can do more
/// about a full disk. A failed write leaves the old file as it was.
class FileTools {
public:
    using Report = void (*)(const std::exception_ptr& failure);
    static void ReportFailedWrite(const std::exception_ptr& failure); ///< to the log and the crash reports

    static bool WriteTextFile(const std::string& path, const std::string& text); ///< false when it failed
    /// The same in the background, for what must not be lost: the newest text for a file wins,
    /// and one that can't be written is tried again every second and when the game ends. Of
    /// several failures in a row only the first is reported. `after`: see `Files::WriteLater`.
    static void WriteTextFileLater(
        const std::string& path, std::string text, Report report = &ReportFailedWrite, const std::string& after = {});
    /// Waits until such a text is on the disk. False when the disk refuses it for now.
    static bool FinishWriting(const std::string& path);
    /// Reports a failure like the others; throws it on only when asked.
    static bool WriteBytesFile(
        const std::string& path, std::span<const std::uint8_t> bytes, bool needException = false);

    static std::string ReadTextFile(const std::string& path);
    static engine::Task<std::string> ReadTextFileAsync(std::string path);
    static std::vector<std::uint8_t> ReadBytesFile(const std::string& path);

    static void DeleteFile(const std::string& path);

    /// All files in the folder and below; none, with an error line, when there is no such folder.
    static std::optional<std::vector<std::string>> GetAllFile(const std::string& folder);
    static std::vector<std::string> GetAllDirectory(const std::string& folder); ///< each before those inside it
    static std::vector<std::string> GetChildDirectory(const std::string& folder);

    /// Copies the folder with its own name to behind `destination`, which is a prefix:
    /// "/data/maps" to "/backup" gives "/backup/maps/...".
    static void CopyFolder(const std::string& source, const std::string& destination);
};

} // namespace vistoro
