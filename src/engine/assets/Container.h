#pragma once

#include "engine/assets/Manifest.h"

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <unordered_map>
#include <vector>

struct zip;
struct zip_source;

namespace engine {

/// The files behind a bundle or behind the shipped assets: a zip archive that
/// begins with its manifest. Never changes, so any thread may read from it. Since
/// bundles come from the network, every size is checked before anything is
/// unpacked, and nothing is ever unpacked to disk.
class Container {
public:
    static constexpr std::uint64_t LargestFile = 256ull << 20; ///< unpacked bytes
    static constexpr std::uint64_t LargestTotal = 2048ull << 20;
    static constexpr std::int64_t MostFiles = 50000;
    /// In all pictures together, as many as the largest single one may have; a map has half of it.
    static constexpr std::int64_t MostPixels = 8192 * 8192;

    // Both raise a `Failure` for data that is no sound container. `source` names it in messages.
    Container(std::vector<std::uint8_t> data, std::string source);
    /// Stays on disk and is read as needed, from this byte on.
    Container(const std::string& path, std::int64_t offset);
    ~Container();
    Container(const Container&) = delete;
    Container& operator=(const Container&) = delete;

    const Manifest& GetManifest() const { return manifest; }
    const std::string& Source() const { return source; }
    /// The unpacked file; a `Failure` when it is missing or damaged.
    std::vector<std::uint8_t> Read(const std::string& file) const;
    /// Reads every file once against its check sum; a `Failure` for the first damaged one.
    void Check() const;

private:
    struct Place {
        std::uint64_t index, size;
    };

    void Open(::zip_source* bytes);
    void ListFiles();
    void CheckPictures() const;
    /// Not more than `most` bytes; the check sum tells about whole files only.
    std::vector<std::uint8_t> Read(const std::string& file, std::uint64_t most) const;

    std::string source;
    std::vector<std::uint8_t> memory; // empty for those on disk
    mutable std::mutex mutex; // the library reads one file at a time
    ::zip* archive = nullptr;
    std::unordered_map<std::string, Place> files;
    Manifest manifest;
};

} // namespace engine
