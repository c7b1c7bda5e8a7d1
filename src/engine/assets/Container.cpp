/*
 * Opens a zip archive from memory or disk and hands out its files unpacked. Both constructors end
 * in `Open`, which lists the entries, reads the manifest and adds up the pictures, in this order,
 * as each step uses what the one before it found. After that nothing changes but the library's
 * reading state, which `mutex` guards.
 */
#include "engine/assets/Container.h"

#include "engine/render/Texture.h"
#include "engine/types/Failure.h"

#include <zip.h>

#include <algorithm>

namespace engine {

namespace {

[[noreturn]] void ThrowDamaged(zip_error_t& error)
{
    // The text belongs to the error, so it is copied before the error is cleared.
    const std::string reason = zip_error_strerror(&error);
    zip_error_fini(&error);
    throw FormatFailure("it is no sound bundle: " + reason);
}

} // namespace

Container::Container(std::vector<std::uint8_t> data, std::string source)
    : source(std::move(source)),
      memory(std::move(data))
{
    zip_error_t error;
    zip_error_init(&error);
    // The archive reads straight from `memory`, which therefore must not change or go before the
    // archive is closed.
    zip_source_t* bytes = zip_source_buffer_create(memory.data(), memory.size(), 0, &error);
    if (bytes == nullptr) {
        ThrowDamaged(error);
    }
    Open(bytes);
}

Container::Container(const std::string& path, std::int64_t offset) : source(path)
{
    zip_error_t error;
    zip_error_init(&error);
    // A negative offset would turn into a huge unsigned one, so it is refused before the cast. The
    // length -1 means up to the end of the file.
    zip_source_t* bytes =
        offset < 0 ? nullptr : zip_source_file_create(path.c_str(), static_cast<std::uint64_t>(offset), -1, &error);
    if (bytes == nullptr) {
        ThrowDamaged(error);
    }
    Open(bytes);
}

Container::~Container()
{
    if (archive != nullptr) {
        zip_discard(archive);
    }
}

void Container::Open(zip_source_t* bytes)
{
    zip_error_t error;
    zip_error_init(&error);
    archive = zip_open_from_source(bytes, ZIP_RDONLY | ZIP_CHECKCONS, &error);
    if (archive == nullptr) {
        // The archive takes over the source only when it opens; until then it is freed here.
        zip_source_free(bytes);
        ThrowDamaged(error);
    }
    try {
        ListFiles();
        const std::vector<std::uint8_t> text = Read(Manifest::FileName);
        manifest = Manifest::Read({ reinterpret_cast<const char*>(text.data()), text.size() });
        CheckPictures();
    } catch (...) {
        // No destructor runs for an object whose constructor throws, so the archive is closed
        // here.
        zip_discard(std::exchange(archive, nullptr));
        throw;
    }
}

void Container::ListFiles()
{
    const zip_int64_t count = zip_get_num_entries(archive, 0);
    if (count < 1 || count > MostFiles) {
        throw FormatFailure("it holds " + std::to_string(count) + " files");
    }
    std::uint64_t total = 0;
    for (std::uint64_t index = 0; index < static_cast<std::uint64_t>(count); ++index) {
        zip_stat_t about;
        constexpr zip_uint64_t Needed = ZIP_STAT_NAME | ZIP_STAT_SIZE;
        if (zip_stat_index(archive, index, 0, &about) != 0 || (about.valid & Needed) != Needed) {
            throw FormatFailure("its list of files is damaged");
        }
        // The single size is tested first, which keeps the sum from overflowing. Eight files of
        // 256 MiB reach the total of 2048 MiB exactly and pass; one more byte does not.
        if (about.size > LargestFile || (total += about.size) > LargestTotal) {
            throw FormatFailure("'" + std::string(about.name) + "' is too large");
        }
        // If a name comes twice, the first entry is kept, though both count towards the total.
        files.emplace(about.name, Place { index, about.size });
    }
    if (files.find(Manifest::FileName) == files.end() || files.at(Manifest::FileName).index != 0) {
        throw FormatFailure("it does not begin with a manifest");
    }
}

/// A small file may hold a huge picture. Each single one is checked when it is unpacked, but
/// a map unpacks all of its pictures at once.
void Container::CheckPictures() const
{
    std::int64_t total = 0;
    const auto add = [&](const std::string& file) {
        constexpr std::uint64_t Head = 64;
        try {
            const std::int64_t count = Pixels::CountIn(Read(file, Head));
            // The first 64 bytes are tried first, to spare unpacking the whole file. Only if they
            // give no count is all of it read.
            total += count > 0 ? count : Pixels::CountIn(Read(file));
        } catch (const Failure&) {
            return; // a damaged one is missed when it is asked for
        }
        // Outside the `try`, so that this failure is not swallowed with those of damaged pictures.
        // Four pages of 4096 x 4096 reach the limit exactly and pass.
        if (total > MostPixels) {
            throw FormatFailure("its pictures are too large together");
        }
    };
    for (const AssetEntry& asset : manifest.assets) {
        std::ranges::for_each(asset.pages, add);
        if (asset.type == AssetType::Texture) {
            add(asset.file);
        }
    }
}

std::vector<std::uint8_t> Container::Read(const std::string& file) const
{
    return Read(file, LargestFile);
}

std::vector<std::uint8_t> Container::Read(const std::string& file, std::uint64_t most) const
{
    const auto place = files.find(file);
    if (place == files.end()) {
        throw FileNotFound("there is no '" + file + "' in it");
    }
    const std::lock_guard lock(mutex);
    // Declared after the lock, so the file is closed while the lock is still held.
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> open(
        zip_fopen_index(archive, place->second.index, 0), zip_fclose);
    if (open == nullptr) {
        throw FormatFailure("'" + file + "' cannot be read: " + zip_strerror(archive));
    }
    std::vector<std::uint8_t> bytes(std::min(place->second.size, most));
    std::uint64_t filled = 0;
    while (filled < bytes.size()) {
        const zip_int64_t count = zip_fread(open.get(), bytes.data() + filled, bytes.size() - filled);
        // Zero means that the data ended before the size it was listed with, a negative count that
        // reading failed.
        if (count <= 0) {
            throw FormatFailure("'" + file + "' is damaged");
        }
        filled += static_cast<std::uint64_t>(count);
    }
    // The check sum is compared at the very end, which takes one more read.
    std::uint8_t beyond;
    // A result of 1 means more data than listed, a negative one a wrong check sum. For an empty
    // file this is the only read.
    if (bytes.size() == place->second.size && zip_fread(open.get(), &beyond, 1) != 0) {
        throw FormatFailure("'" + file + "' is damaged");
    }
    return bytes;
}

void Container::Check() const
{
    for (const auto& [name, place] : files) {
        Read(name);
    }
}

} // namespace engine
