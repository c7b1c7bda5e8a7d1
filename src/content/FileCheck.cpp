#include "content/FileCheck.h"

#include "content/AssetBundleMgr.h"
#include "content/GameAssetMgr.h"
#include "content/HTXOR.h"
#include "data/FinditLevelFile.h"
#include "engine/json/Json.h"
#include "engine/render/Texture.h"
#include "engine/types/Failure.h"

namespace vistoro {

using Bytes = std::span<const std::uint8_t>;

namespace {

std::string_view AsText(Bytes file)
{
    return { reinterpret_cast<const char*>(file.data()), file.size() };
}

} // namespace

FileCheck FileChecks::LevelBundle()
{
    return [key = HTXOR::HKey()](Bytes file) { // the worker can't ask for it
        auto bundle = AssetBundleMgr::TryDecrypt({ file.begin(), file.end() }, key);
        if (!bundle) {
            throw engine::FormatFailure("it is no level bundle");
        }
        engine::Bundle::Check(std::move(*bundle));
    };
}

void FileChecks::PictureBundle(Bytes file)
{
    const Bytes bundle = file.subspan(std::min<std::size_t>(file.size(), GameAssetMgr::PictureOffset));
    engine::Bundle::Check({ bundle.begin(), bundle.end() });
}

void FileChecks::Picture(Bytes file)
{
    if (engine::Pixels::Decode(file, "a download").IsEmpty()) {
        throw engine::FormatFailure("it is no picture");
    }
}

void FileChecks::FinditLevel(Bytes file)
{
    LevelAndUI::LevelData::Read(AsText(file));
}

void FileChecks::JsonText(Bytes file)
{
    engine::Json::Parse(AsText(file));
}

} // namespace vistoro
