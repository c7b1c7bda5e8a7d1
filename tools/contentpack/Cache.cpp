#include "contentpack/Cache.h"

#include "engine/types/Failure.h"

#include <glib.h>

#include <algorithm>
#include <atomic>
#include <fstream>
#include <unistd.h>

namespace contentpack {

namespace fs = std::filesystem;

Key& Key::Add(std::string_view text)
{
    return Add(std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

Key& Key::Add(std::span<const std::uint8_t> bytes)
{
    char* sum = g_compute_checksum_for_data(G_CHECKSUM_SHA256, bytes.data(), bytes.size());
    parts += sum;
    g_free(sum);
    return *this;
}

std::string Key::Text() const
{
    char* sum = g_compute_checksum_for_string(G_CHECKSUM_SHA256, parts.data(), static_cast<gssize>(parts.size()));
    std::string text(sum);
    g_free(sum);
    return text;
}

Bytes ReadFile(const fs::path& path)
{
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    if (!file) {
        throw engine::FileNotFound(path.string() + ": the file cannot be read");
    }
    Bytes bytes(static_cast<std::size_t>(file.tellg()));
    file.seekg(0);
    file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    return bytes;
}

std::string ReadText(const fs::path& path)
{
    const Bytes bytes = ReadFile(path);
    return { bytes.begin(), bytes.end() };
}

std::vector<fs::path> FilesIn(const fs::path& folder, std::string_view extension)
{
    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        if (entry.is_regular_file() && entry.path().extension() == extension) {
            files.push_back(entry.path());
        }
    }
    std::sort(files.begin(), files.end());
    return files;
}

engine::Json ReadJson(const fs::path& path)
{
    try {
        return engine::Json::Parse(ReadText(path), path.string());
    } catch (const engine::FormatFailure& failure) {
        throw engine::FormatFailure(path.string() + ": " + failure.what());
    }
}

namespace {

/// A name beside the file that nobody else uses.
fs::path PartOf(const fs::path& path)
{
    static std::atomic<int> number = 0;
    return path.string() + "." + std::to_string(getpid()) + "-" + std::to_string(++number);
}

} // namespace

void WriteFile(const fs::path& path, std::span<const std::uint8_t> bytes)
{
    const fs::path part = PartOf(path);
    std::ofstream file(part, std::ios::binary);
    file.write(reinterpret_cast<const char*>(bytes.data()), static_cast<std::streamsize>(bytes.size()));
    file.close();
    if (!file) {
        fs::remove(part);
        throw engine::FileFailure(path.string() + ": the file cannot be written");
    }
    fs::rename(part, path);
}

void UpdateFile(const fs::path& path, std::span<const std::uint8_t> bytes)
{
    std::error_code missing;
    if (fs::file_size(path, missing) != bytes.size() || missing || !std::ranges::equal(ReadFile(path), bytes)) {
        WriteFile(path, bytes);
    }
}

void LinkFile(const fs::path& file, const fs::path& path)
{
    std::error_code failed;
    if (fs::equivalent(file, path, failed)) {
        return;
    }
    const fs::path part = PartOf(path);
    fs::create_hard_link(file, part, failed);
    if (failed) {
        UpdateFile(path, ReadFile(file));
    } else {
        fs::rename(part, path);
    }
}

Cache::Cache(fs::path folder) : folder(std::move(folder))
{
    fs::create_directories(this->folder);
}

fs::path Cache::File(const Key& key, const std::function<Bytes()>& make) const
{
    fs::path path = folder / key.Text();
    std::error_code missing;
    fs::last_write_time(path, fs::file_time_type::clock::now(), missing);
    if (missing) {
        WriteFile(path, make());
    }
    return path;
}

Bytes Cache::Get(const Key& key, const std::function<Bytes()>& make) const
{
    return ReadFile(File(key, make));
}

void Cache::ForgetOld() const
{
    const auto oldest = fs::file_time_type::clock::now() - std::chrono::days(21);
    for (const fs::directory_entry& entry : fs::directory_iterator(folder)) {
        std::error_code ignored; // another build may do the same right now
        if (entry.last_write_time(ignored) < oldest && !ignored) {
            fs::remove(entry.path(), ignored);
        }
    }
}

} // namespace contentpack
