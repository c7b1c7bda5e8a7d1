/*
 * Translates between a manifest and its JSON text. `Write` leaves out members that have their
 * usual value, and `Read` puts the same values back, so the defaults in both directions and in the
 * entry structs must agree. `Read` also checks what can be checked without the pictures
 * themselves: kinds, scales, page numbers and areas.
 */
#include "engine/assets/Manifest.h"

#include "engine/json/Json.h"
#include "engine/types/Failure.h"
#include "engine/types/ValueType.h"

#include <cmath>

namespace engine {

namespace {

constexpr float LargestSide = 8192; // of a picture, in pixels

// `missing` is both the default and the target: without data it comes back as it was given,
// otherwise it is overwritten.
template <class V> V ReadVector(const Json& data, V missing)
{
    if (!data.IsNull()) {
        ValueTypeOf<V>().Read(&missing, data, {});
    }
    return missing;
}

float ReadScale(const Json& data)
{
    const auto pixelsPerUnit = data.IsNull() ? 100.0f : static_cast<float>(data.ToNumber());
    // Written as a negation so that NaN, for which every comparison is false, is refused along
    // with zero and negative numbers.
    if (!(pixelsPerUnit > 0) || !std::isfinite(pixelsPerUnit)) {
        throw FormatFailure("A sprite has no size");
    }
    return pixelsPerUnit;
}

Json Numbers(std::initializer_list<float> numbers)
{
    Json::List list;
    for (const float number : numbers) {
        list.push_back(detail::WriteFloat(number));
    }
    return list;
}

Json Texts(const std::vector<std::string>& texts)
{
    return Json::List(texts.begin(), texts.end());
}

std::vector<std::string> ReadTexts(const Json& data)
{
    std::vector<std::string> texts;
    for (const Json& text : data.Items()) {
        texts.push_back(text.ToText());
    }
    return texts;
}

/// Members with their usual value are left out; most sprites are a name and an area.
void WriteLook(Json& data, Vector2 pivot, float pixelsPerUnit, const std::vector<std::string>& labels)
{
    // A sprite with a centred pivot, 100 pixels per unit and no labels adds nothing here. A pivot
    // of 0.5 and 0 is written with both numbers, although only one differs.
    if (!labels.empty()) {
        data.Set("labels", Texts(labels));
    }
    if (pivot != Vector2 { 0.5f, 0.5f }) {
        data.Set("pivot", Numbers({ pivot.x, pivot.y }));
    }
    // The same 100 that `ReadScale` returns when the member is missing; a change must be made in
    // both places and in the entry structs.
    if (pixelsPerUnit != 100) {
        data.Set("pixelsPerUnit", detail::WriteFloat(pixelsPerUnit));
    }
}

Json WriteSprite(const SpriteEntry& sprite)
{
    Json data = Json::Object();
    data.Set("name", sprite.name);
    data.Set("page", sprite.page);
    data.Set("area", Numbers({ sprite.area.x, sprite.area.y, sprite.area.width, sprite.area.height }));
    if (sprite.border != Vector4()) {
        data.Set("border", Numbers({ sprite.border.x, sprite.border.y, sprite.border.z, sprite.border.w }));
    }
    WriteLook(data, sprite.pivot, sprite.pixelsPerUnit, sprite.labels);
    return data;
}

// `pages` is the number of pages the atlas has, against which the sprite's page is checked.
SpriteEntry ReadSprite(const Json& data, std::size_t pages)
{
    SpriteEntry sprite;
    sprite.name = data["name"].ToText();
    const std::int64_t page = data["page"].ToInteger();
    // Checked at full width, before the number is narrowed to `int`. With two pages, 0 and 1 pass
    // and 2 is refused.
    if (page < 0 || page >= static_cast<std::int64_t>(pages)) {
        throw FormatFailure("The sprite '" + sprite.name + "' lies on a missing page");
    }
    sprite.page = static_cast<int>(page);
    sprite.area = ReadVector(data["area"], Rect());
    const Rect& area = sprite.area;
    // Each number must pass its comparison, so NaN is refused too. The real size of the page is
    // not known here, only the largest side a picture may have, so an area may still reach beyond
    // a smaller page.
    const bool isSound = area.x >= 0 && area.y >= 0 && area.width > 0 && area.height > 0 && area.Right() <= LargestSide
        && area.Top() <= LargestSide;
    if (!isSound) {
        throw FormatFailure("The sprite '" + sprite.name + "' lies outside its page");
    }
    sprite.border = ReadVector(data["border"], Vector4());
    // The entry's own starting value serves as the default, so it stands in one place only.
    sprite.pivot = ReadVector(data["pivot"], sprite.pivot);
    sprite.pixelsPerUnit = ReadScale(data["pixelsPerUnit"]);
    sprite.labels = ReadTexts(data["labels"]);
    return sprite;
}

AssetType ReadType(const Json& data)
{
    const std::string text = data.ToText();
    // The name must match exactly; these are the names that `EnumName` is expected to give in
    // `Write`.
    for (const auto& [name, number] : EnumMembersOf<AssetType>()) {
        if (name == text) {
            return static_cast<AssetType>(number);
        }
    }
    throw FormatFailure("There is no kind of asset '" + text + "'");
}

} // namespace

std::string Manifest::Write() const
{
    Json::List list;
    for (const AssetEntry& asset : assets) {
        Json data = Json::Object();
        data.Set("type", EnumName(asset.type));
        data.Set("name", asset.name);
        // An atlas usually has no file of its own, as its pictures are named in "pages".
        if (!asset.file.empty()) {
            data.Set("file", asset.file);
        }
        if (asset.type == AssetType::Atlas) {
            data.Set("pages", Texts(asset.pages));
            Json::List sprites;
            for (const SpriteEntry& sprite : asset.sprites) {
                sprites.push_back(WriteSprite(sprite));
            }
            data.Set("sprites", std::move(sprites));
        }
        WriteLook(data, asset.pivot, asset.pixelsPerUnit, asset.labels);
        list.push_back(std::move(data));
    }
    return Json(Json::Members { { "bundle", name }, { "assets", std::move(list) } }).Print();
}

Manifest Manifest::Read(std::string_view text)
{
    const Json data = Json::Parse(text);
    Manifest manifest;
    manifest.name = data["bundle"].ToText();
    for (const Json& item : data["assets"].Items()) {
        AssetEntry asset;
        asset.type = ReadType(item["type"]);
        asset.name = item["name"].ToText();
        asset.labels = ReadTexts(item["labels"]);
        // Read before the sprites, whose page numbers are checked against this list.
        asset.pages = ReadTexts(item["pages"]);
        for (const Json& sprite : item["sprites"].Items()) {
            asset.sprites.push_back(ReadSprite(sprite, asset.pages.size()));
        }
        if (asset.type != AssetType::Atlas) {
            asset.file = item["file"].ToText();
        }
        asset.pivot = ReadVector(item["pivot"], asset.pivot);
        asset.pixelsPerUnit = ReadScale(item["pixelsPerUnit"]);
        manifest.assets.push_back(std::move(asset));
    }
    return manifest;
}

} // namespace engine
