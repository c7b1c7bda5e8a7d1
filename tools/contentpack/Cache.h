#pragma once

#include "engine/json/Json.h"

#include <cstdint>
#include <filesystem>
#include <functional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace contentpack {

using Bytes = std::vector<std::uint8_t>;

/// A name for everything that a result depends on. Equal names mean equal results.
class Key {
public:
    explicit Key(std::string_view kind) { Add(kind); }
    Key& Add(std::string_view text);
    Key& Add(std::span<const std::uint8_t> bytes);
    std::string Text() const;

private:
    std::string parts; // a check sum for each part, so that parts cannot run into each other
};

/// What was made before, by key. The folder may be deleted at any time and may be
/// shared by several builds.
class Cache {
public:
    explicit Cache(std::filesystem::path folder);

    /// The file with this result; made now when it is not there yet. Any thread.
    std::filesystem::path File(const Key& key, const std::function<Bytes()>& make) const;
    Bytes Get(const Key& key, const std::function<Bytes()>& make) const;
    void ForgetOld() const; ///< results that no build has asked for in weeks

private:
    std::filesystem::path folder;
};

Bytes ReadFile(const std::filesystem::path& path);
std::string ReadText(const std::filesystem::path& path);
/// The files of a folder with this extension, by name. An editor's marks, which are links to nothing, are none.
std::vector<std::filesystem::path> FilesIn(const std::filesystem::path& folder, std::string_view extension);
/// Mistakes in it are told with its name.
engine::Json ReadJson(const std::filesystem::path& path);
/// Replaces the file as a whole.
void WriteFile(const std::filesystem::path& path, std::span<const std::uint8_t> bytes);
/// The same, but leaves a file alone that has these bytes already.
void UpdateFile(const std::filesystem::path& path, std::span<const std::uint8_t> bytes);
/// The same file under a second name, replacing what was there; a copy where the disk cannot do that.
void LinkFile(const std::filesystem::path& file, const std::filesystem::path& path);

} // namespace contentpack
