#include "contentpack/Content.h"

#include "MakerVersions.h"
#include "contentpack/AtlasMaker.h"
#include "contentpack/Parallel.h"
#include "contentpack/Picture.h"
#include "contentpack/Places.h"
#include "contentpack/ProductLists.h"
#include "contentpack/SoundRecipe.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/PackedPixels.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <fnmatch.h>
#include <optional>

namespace contentpack {

namespace fs = std::filesystem;
using engine::AssetEntry;
using engine::AssetType;
using engine::BundleWriter;
using engine::Json;
using engine::SpriteEntry;

namespace {

/// Raises a failure that begins with the place of the mistake.
[[noreturn]] void Fail(const std::string& where, const std::string& what)
{
    throw engine::FormatFailure(where + ": " + what);
}

Json ParseSource(const Source& source)
{
    try {
        return Json::Parse(source.Text(), source.path);
    } catch (const engine::Failure& failure) {
        Fail(source.path, failure.what());
    }
}

/// Reads a member of hand-written settings into `value`, if it is there.
template <class V> void ReadSetting(const Json& data, std::string_view name, V& value)
{
    if (const Json* member = data.Find(name)) {
        try {
            engine::ValueTypeOf<V>().Read(&value, *member, {});
        } catch (const engine::Failure& failure) {
            Fail(member->Where(), std::string(name) + ": " + failure.what());
        }
    }
}

void CheckNames(const Json& data, std::initializer_list<std::string_view> known)
{
    for (const auto& [name, value] : data.Fields()) {
        if (std::find(known.begin(), known.end(), name) == known.end()) {
            Fail(value.Where(), "there is no setting '" + name + "'");
        }
    }
}

/// Whether the file describes an object of a class that the game knows as data.
bool IsDataAsset(const Source& source)
{
    if (source.bytes.empty() || source.bytes[0] != '{') {
        return false;
    }
    const Json data = ParseSource(source);
    const engine::TypeInfo* type = data["type"].IsText() ? engine::TypeRegistry::Find(data["type"].ToText()) : nullptr;
    return type != nullptr && type->Is(engine::TypeOf<engine::DataAsset>());
}

} // namespace

Content::Content(fs::path folder, const Cache& cache) : sources(std::move(folder)), cache(cache)
{
    ReadLabels();
}

void Content::ReadLabels()
{
    const fs::path file = sources / "labels.json";
    if (!fs::exists(file)) {
        return;
    }
    const Json data = ParseSource({ "assets/labels.json", "labels", ".json", ReadFile(file) });
    for (const auto& [pattern, names] : data.Fields()) {
        Labels list;
        if (names.IsText()) {
            list.push_back(names.ToText());
        } else {
            engine::ValueTypeOf<Labels>().Read(&list, names, {});
        }
        labels.emplace_back(pattern, std::move(list));
    }
}

Content::Labels Content::LabelsFor(const std::string& address) const
{
    Labels found;
    for (const auto& [pattern, names] : labels) {
        if (fnmatch(pattern.c_str(), address.c_str(), 0) == 0) {
            found.insert(found.end(), names.begin(), names.end());
        }
    }
    return found;
}

std::vector<Source> Content::FilesBelow(const std::string& folder) const
{
    std::vector<fs::path> files;
    if (fs::exists(sources / folder)) {
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(sources / folder)) {
            const std::string name = entry.path().filename();
            if (entry.is_regular_file() && !name.starts_with('.') && entry.path().extension() != ".md") {
                files.push_back(entry.path());
            }
        }
    }
    std::sort(files.begin(), files.end());
    std::vector<Source> found;
    for (const fs::path& file : files) {
        const fs::path below = file.lexically_relative(sources / folder);
        found.push_back({ "assets/" + file.lexically_relative(sources).string(),
            (below.parent_path() / below.stem()).string(), below.extension(), ReadFile(file) });
    }
    return found;
}

void Content::Add(BundleWriter& bundle, AssetType type, std::string address, Source file) const
{
    AssetEntry asset;
    asset.type = type;
    asset.file = std::move(file.path);
    asset.labels = LabelsFor(address);
    asset.name = std::move(address);
    bundle.Add(std::move(asset), std::move(file.bytes));
}

BundleWriter Content::Views() const
{
    BundleWriter bundle("views");
    const std::pair<const char*, AssetType> folders[] = { { "templates", AssetType::Template },
        { "scenes", AssetType::Scene }, { "animations", AssetType::Data }, { "looks", AssetType::Data } };
    for (const auto& [folder, type] : folders) {
        for (Source& file : FilesBelow(folder)) {
            ParseSource(file);
            std::string address = file.name;
            Add(bundle, type, std::move(address), std::move(file));
        }
    }
    return bundle;
}

BundleWriter Content::Texts() const
{
    BundleWriter bundle("texts");
    for (const char* name : { "theme", "fonts" }) {
        if (const fs::path file = sources / (std::string(name) + ".json"); fs::exists(file)) {
            Source source { "assets/" + file.filename().string(), name, ".json", ReadFile(file) };
            ParseSource(source);
            Add(bundle, AssetType::Text, name, std::move(source));
        }
    }
    for (Source& file : FilesBelow("texts")) {
        ParseSource(file);
        std::string address = "texts/" + file.name;
        Add(bundle, AssetType::Text, std::move(address), std::move(file));
    }
    std::optional<ProductLists> products;
    if (const fs::path file = sources / "products.json"; fs::exists(file)) {
        products.emplace(ParseSource({ "assets/products.json", "products", ".json", ReadFile(file) }));
        const Json config = Json::Members { { "type", "IAPConfig" }, { "Products", products->shown } };
        bundle.AddText(AssetType::Data, "IAPConfig", config.Print());
    }
    for (Source& file : FilesBelow("data")) {
        if (products && file.name == "TalvoSettings") {
            Json settings = ParseSource(file);
            settings.Set("Products", products->sold);
            const std::string text = settings.Print();
            file.bytes.assign(text.begin(), text.end());
        }
        const bool isPicture = file.ending == ".png" || file.ending == ".jpg";
        const AssetType type = isPicture ? AssetType::Texture : IsDataAsset(file) ? AssetType::Data : AssetType::Text;
        std::string address = file.name + file.ending;
        Add(bundle, type, std::move(address), std::move(file));
    }
    return bundle;
}

BundleWriter Content::Sounds() const
{
    BundleWriter bundle("sounds");
    std::vector<Source> files = FilesBelow("sounds");
    InParallel(files.size(), [&](std::size_t i) {
        Source& file = files[i];
        if (file.ending == ".json") {
            const Key key = Key("sound").Add(SoundVersion).Add(file.bytes);
            try {
                file.bytes = cache.Get(key, [&] { return MakeSoundFile(file.Text()); });
            } catch (const engine::FormatFailure& failure) {
                Fail(file.path, failure.what());
            }
            file.path.replace(file.path.size() - 5, 5, ".ogg");
        }
    });
    for (Source& file : files) {
        std::string address = file.name;
        Add(bundle, AssetType::Sound, std::move(address), std::move(file));
    }
    return bundle;
}

BundleWriter Content::Fonts() const
{
    BundleWriter bundle("fonts");
    if (!fs::exists(sources / "fonts.json")) {
        return bundle;
    }
    const Json list = ParseSource({ "assets/fonts.json", "fonts", ".json", ReadFile(sources / "fonts.json") });
    for (const auto& [name, path] : list["files"].Fields()) {
        if (!fs::exists(path.ToText())) {
            Fail(path.Where(), "the font file '" + path.ToText() + "' is not installed; see packages.txt");
        }
        const std::string address = "fonts/" + name;
        Add(bundle, AssetType::Font, address, { address + ".ttf", name, ".ttf", ReadFile(path.ToText()) });
    }
    return bundle;
}

fs::path Content::Atlas(const std::string& name) const
{
    std::vector<Source> files = FilesBelow("art/" + name);
    Json settings = Json::Object();
    Key key = Key("atlas").Add(PictureVersion).Add(AtlasVersion).Add(name);
    for (const Source& file : files) {
        key.Add(file.name).Add(file.bytes);
        for (const std::string& label : LabelsFor(name + "/" + file.name)) {
            key.Add(label);
        }
        if (file.name == "atlas") {
            settings = ParseSource(file);
        }
    }
    std::erase_if(files, [](const Source& file) { return file.name == "atlas"; });
    return cache.File(key, [&] { return MakeAtlas(name, files, settings); });
}

Bytes Content::MakeAtlas(const std::string& name, const std::vector<Source>& pictures, const Json& settings) const
{
    CheckNames(settings, { "scale", "pixelsPerUnit", "sprites" });
    double scale = 1;
    float pixelsPerUnit = 100;
    ReadSetting(settings, "scale", scale);
    ReadSetting(settings, "pixelsPerUnit", pixelsPerUnit);
    for (const auto& [sprite, own] : settings["sprites"].Fields()) {
        if (std::none_of(pictures.begin(), pictures.end(), [&](const Source& file) { return file.name == sprite; })) {
            Fail(own.Where(), "there is no picture '" + sprite + "' in this folder");
        }
    }

    std::vector<SpriteEntry> sprites(pictures.size());
    std::vector<engine::Pixels> drawn(pictures.size());
    InParallel(pictures.size(), [&](std::size_t i) {
        const Source& file = pictures[i];
        const Json& own = settings["sprites"][file.name];
        CheckNames(own, { "border", "pivot", "scale" });
        double ownScale = scale;
        ReadSetting(own, "scale", ownScale);
        drawn[i] = MakePicture(cache, file.bytes, ownScale, file.path);

        SpriteEntry& sprite = sprites[i];
        sprite.name = file.name;
        sprite.labels = LabelsFor(name + "/" + file.name);
        sprite.pixelsPerUnit = pixelsPerUnit * static_cast<float>(ownScale / scale);
        ReadSetting(own, "pivot", sprite.pivot);
        ReadSetting(own, "border", sprite.border); // in the picture's own units
        const auto pixels = static_cast<float>(ownScale);
        sprite.border = { sprite.border.x * pixels, sprite.border.y * pixels, sprite.border.z * pixels,
            sprite.border.w * pixels };
    });

    AtlasPages atlas = PackAtlas(std::move(sprites), drawn);
    std::vector<Bytes> pages(atlas.pages.size());
    InParallel(pages.size(), [&](std::size_t i) { pages[i] = engine::PackedPixels::Pack(atlas.pages[i]); });
    AssetEntry entry;
    entry.name = name;
    entry.labels = LabelsFor(name);
    entry.sprites = std::move(atlas.sprites);
    BundleWriter bundle("art-" + name);
    bundle.AddAtlas(std::move(entry), std::move(pages));
    return bundle.Finish();
}

void Content::Write(const fs::path& folder) const
{
    Json::List names;
    const auto write = [&](const std::string& name, const fs::path& file) {
        names.push_back(name + ".bundle");
        LinkFile(file, folder / (name + ".bundle"));
    };
    const Places places(sources.parent_path() / "maps", cache);
    for (const BundleWriter& bundle : { Texts(), Views(), Sounds(), Fonts(), places.Ship(folder) }) {
        names.push_back(bundle.Content().name + ".bundle");
        WriteFile(folder / names.back().ToText(), bundle.Finish());
    }
    std::vector<std::string> atlases;
    if (fs::exists(sources / "art")) {
        for (const fs::directory_entry& entry : fs::directory_iterator(sources / "art")) {
            if (entry.is_directory()) {
                atlases.push_back(entry.path().filename());
            }
        }
    }
    std::sort(atlases.begin(), atlases.end());
    for (const std::string& atlas : atlases) {
        write("art-" + atlas, Atlas(atlas));
    }
    const std::string catalogue = Json(Json::Members { { "bundles", std::move(names) } }).Print(true);
    WriteFile(folder / "catalogue.json", { reinterpret_cast<const std::uint8_t*>(catalogue.data()), catalogue.size() });
}

} // namespace contentpack
