/*
 * Collects assets and their files in memory and packs them into one zip archive. The adding
 * methods put bytes into `files` and a matching entry into `manifest`, so the two stay in step.
 * `Finish` then writes the manifest first and the files after it in the order they were added. It
 * changes neither list, so more may be added afterwards and `Finish` called again.
 */
#include "engine/assets/BundleWriter.h"

#include "engine/render/PackedPixels.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Failure.h"

#include <zip.h>

#include <span>

namespace engine {

namespace {

[[noreturn]] void ThrowFailed(const std::string& name, const char* reason)
{
    throw FileFailure("The bundle '" + name + "' cannot be written: " + reason);
}

/// Pictures and sounds are packed already, and fonts are read at the start.
bool StaysAsItIs(std::string_view file)
{
    for (const std::string_view ending : { ".pixels", ".png", ".jpg", ".jpeg", ".ogg", ".ttf" }) {
        if (file.ends_with(ending)) {
            return true;
        }
    }
    return false;
}

std::string_view EndingFor(std::span<const std::uint8_t> picture)
{
    // A packed picture is recognised first, then a JPEG by its first byte 0xff. All else, also an
    // empty file, is named as PNG.
    return PackedPixels::IsPacked(picture) ? ".pixels" : !picture.empty() && picture[0] == 0xff ? ".jpg" : ".png";
}

} // namespace

void BundleWriter::Add(AssetEntry asset, std::vector<std::uint8_t> file)
{
    // The file name is copied here, before the next line moves the entry away.
    files.push_back({ asset.file, std::move(file) });
    manifest.assets.push_back(std::move(asset));
}

void BundleWriter::AddText(AssetType type, std::string name, std::string_view text)
{
    AssetEntry asset;
    asset.type = type;
    asset.name = name;
    asset.file = EnumName(type) + "/" + name + (type == AssetType::Text ? "" : ".json");
    Add(std::move(asset), { text.begin(), text.end() });
}

void BundleWriter::AddPicture(std::string name, std::vector<std::uint8_t> file, float pixelsPerUnit)
{
    AssetEntry asset;
    asset.type = AssetType::Texture;
    asset.file = "Texture/" + name;
    asset.file += EndingFor(file);
    asset.name = std::move(name);
    asset.pixelsPerUnit = pixelsPerUnit;
    Add(std::move(asset), std::move(file));
}

void BundleWriter::AddAtlas(AssetEntry atlas, std::vector<std::vector<std::uint8_t>> pages)
{
    atlas.type = AssetType::Atlas;
    atlas.pages.clear();
    for (std::vector<std::uint8_t>& page : pages) {
        // The number is taken before the new name goes in, so an atlas `ui` with two PNG pages
        // gets Atlas/ui-0.png and Atlas/ui-1.png.
        atlas.pages.push_back("Atlas/" + atlas.name + "-" + std::to_string(atlas.pages.size()));
        atlas.pages.back() += EndingFor(page);
        files.push_back({ atlas.pages.back(), std::move(page) });
    }
    manifest.assets.push_back(std::move(atlas));
}

std::vector<std::uint8_t> BundleWriter::Finish() const
{
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* result = zip_source_buffer_create(nullptr, 0, 0, &error);
    zip_t* archive = result == nullptr ? nullptr : zip_open_from_source(result, ZIP_TRUNCATE, &error);
    if (archive == nullptr) {
        ThrowFailed(manifest.name, zip_error_strerror(&error));
    }
    // One reference more: closing or discarding the archive gives up its own, and the finished
    // bytes are read from `result` after that.
    zip_source_keep(result);

    const auto add = [&](const std::string& name, const void* data, std::size_t size) {
        // The data is not copied here but read during `zip_close`, so `about` and `files` must
        // stay in place until then.
        zip_source_t* bytes = zip_source_buffer(archive, data, size, 0);
        const zip_int64_t index = bytes == nullptr ? -1 : zip_file_add(archive, name.c_str(), bytes, ZIP_FL_ENC_UTF_8);
        if (index < 0) {
            // The message belongs to the archive and is copied before that goes. A source that was
            // not added is still ours to free.
            const std::string reason = name + ": " + zip_strerror(archive);
            zip_source_free(bytes);
            zip_discard(archive);
            zip_source_free(result);
            ThrowFailed(manifest.name, reason.c_str());
        }
        const auto place = static_cast<zip_uint64_t>(index);
        zip_set_file_compression(archive, place, StaysAsItIs(name) ? ZIP_CM_STORE : ZIP_CM_DEFLATE, 0);
        constexpr zip_uint16_t FirstOfJanuary2000 = 20 << 9 | 1 << 5 | 1; // the same in every build
        zip_file_set_dostime(archive, place, 0, FirstOfJanuary2000, 0);
    };
    const std::string about = manifest.Write();
    // Must come first: `Container` accepts the manifest only at index 0.
    add(Manifest::FileName, about.data(), about.size());
    for (const File& file : files) {
        add(file.name, file.bytes.data(), file.bytes.size());
    }
    if (zip_close(archive) != 0) {
        const std::string reason = zip_strerror(archive);
        // A failed close leaves the archive open, so it still has to be discarded.
        zip_discard(archive);
        zip_source_free(result);
        ThrowFailed(manifest.name, reason.c_str());
    }

    zip_source_open(result);
    zip_source_seek(result, 0, SEEK_END);
    // The position at the end is the size of the archive.
    std::vector<std::uint8_t> bytes(static_cast<std::size_t>(zip_source_tell(result)));
    zip_source_seek(result, 0, SEEK_SET);
    zip_source_read(result, bytes.data(), bytes.size());
    zip_source_close(result);
    zip_source_free(result);
    return bytes;
}

} // namespace engine
