#pragma once

#include "engine/async/Task.h"

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// A text on its way to the disk. Awaiting it ends when this text, or a newer one
/// for the same file, is written; a failure is raised there. A failure that
/// nobody awaits is logged.
class FileWrite : public Wait {
public:
    bool IsOver() const;
    void End() const;

    struct State;

private:
    friend class Files;
    std::shared_ptr<State> state;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const FileWrite& wait);

/// Whole files, by full path. Any thread.
///
/// A write replaces the file in one step: whoever reads it, even after the
/// program was killed half-way, finds the old content or the new one. Missing
/// folders are created. Every operation sees the writes that were asked for
/// before it, also those that nobody waited for.
class Files {
public:
    /// `FileNotFound` when there is none, `FileFailure` when it can't be read.
    static std::string ReadText(const std::string& path);
    static std::vector<std::uint8_t> ReadBytes(const std::string& path);
    static Task<std::string> ReadTextLater(std::string path);
    static Task<std::vector<std::uint8_t>> ReadBytesLater(std::string path);

    /// `FileFailure` when it fails; the old file then stays as it is.
    static void Write(const std::string& path, std::string content);
    static void Write(const std::string& path, std::span<const std::uint8_t> content);
    /// Each file has one writer. When texts come faster than the disk takes them,
    /// only the newest is written. The program ends after the last one.
    /// `after`: a file whose own waiting text reaches the disk before this one does. Where that fails, this fails.
    static FileWrite WriteLater(const std::string& path, std::string content, const std::string& after = {});
    static FileWrite WriteLater(const std::string& path, std::span<const std::uint8_t> content);
    static void FinishWriting(const std::string& path = {}); ///< blocking; of this file or folder, or of all

    static bool Exists(const std::string& path); ///< a file, not a folder
    static bool FolderExists(const std::string& path);
    static void CreateFolder(const std::string& path); ///< with its parents
    /// So many bytes more. Tried, since not every disk tells by its rights.
    static bool CanWriteIn(const std::string& folder, std::size_t size = 0);
    static bool Delete(const std::string& path); ///< a file; false when there was none, not even on its way
    static bool DeleteFolder(const std::string& path); ///< with everything in it; false when there was none
    static void Copy(const std::string& from, const std::string& to);
    /// Lets what the file holds now outlast its next write, under another name. Where the disk
    /// allows it this needs neither space nor the right to read.
    static void Keep(const std::string& path, const std::string& otherName);

    /// Full paths: the folder's own files first, then each subfolder in turn, by
    /// name. Links to folders are not followed. Empty for a missing folder.
    static std::vector<std::string> ListFiles(const std::string& folder, bool withSubfolders = true);
    /// The folders below, each before those inside it.
    static std::vector<std::string> ListFolders(const std::string& folder, bool withSubfolders = true);

    /// Whether the path, with "." and ".." and links resolved, lies below the
    /// folder. Ask before writing or deleting what has its name from the network.
    static bool IsInside(const std::string& path, const std::string& folder);

    /// What programs that were killed while they wrote have left in the folder and below.
    static void RemoveUnfinished(const std::string& folder);

    /// For a developer's data wipe: forgets the writes that still wait there, and
    /// drops all later ones without complaint, until the next program starts.
    static void LockFolder(const std::string& folder);
    /// A program starts: no folder is locked, and what the last one couldn't write holds nothing up.
    static void BeginAnew();
};

} // namespace engine
