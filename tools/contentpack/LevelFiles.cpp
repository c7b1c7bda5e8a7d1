#include "contentpack/LevelFiles.h"

#include "contentpack/AtlasMaker.h"
#include "contentpack/Nooks.h"
#include "contentpack/Parallel.h"
#include "contentpack/PlaceCheck.h"
#include "engine/render/PackedPixels.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"

#include <algorithm>
#include <cmath>

namespace contentpack {

namespace fs = std::filesystem;
using engine::AssetType;
using engine::BundleWriter;
using engine::Json;
using engine::Pixels;
using engine::Rect;
using engine::Vector2;
using Members = Json::Members;

namespace {

constexpr double PixelsPerUnit = 100; ///< of tiles, items and covers alike: a sharper item would give itself away
constexpr double ThumbnailPixels = 160; ///< the longer side in the item bar
constexpr double Scale = PixelsPerUnit / Place::UnitsPerWorldUnit;
constexpr int Columns = 4, Rows = 4;
constexpr int FirstItemOrder = 100; ///< below: the tiles and what moves
/// What fills the chest flies over these points of the screen, whose middle is (0, 0) and whose top is 5.
constexpr Vector2 WayToChest[] = { { -0.7F, 0.6F }, { 0.7F, 2.1F } };
constexpr std::size_t HeadOfPictures = 32; ///< bytes before the bundle that nobody reads

Bytes ToBytes(const std::string& text)
{
    return { text.begin(), text.end() };
}

Vector2 ToWorld(Vector2 point)
{
    return Vector2 { point.x, static_cast<float>(Place::Height) - point.y }
    / static_cast<float>(Place::UnitsPerWorldUnit);
}

Vector2 SizeInWorld(const Rect& area)
{
    return Vector2 { area.width, area.height } / static_cast<float>(Place::UnitsPerWorldUnit);
}

Json Rounded(double value)
{
    return Json(std::round(value * 1000) / 1000 + 0.0); // no "-0.0"
}

Json Point2(Vector2 point)
{
    return Members { { "x", Rounded(point.x) }, { "y", Rounded(point.y) } };
}

Json Point3(double x, double y, double z)
{
    return Members { { "x", Rounded(x) }, { "y", Rounded(y) }, { "z", Rounded(z) } };
}

Json ListOf(Vector2 point)
{
    return Json::List { Rounded(point.x), Rounded(point.y) };
}

/// The area made larger until it begins and ends between two pixels of the picture.
Rect OnPixels(Rect area)
{
    const double left = std::floor(area.x * Scale), top = std::floor(area.y * Scale),
                 right = std::ceil((area.x + area.width) * Scale), bottom = std::ceil((area.y + area.height) * Scale);
    return { static_cast<float>(left / Scale), static_cast<float>(top / Scale),
        static_cast<float>((right - left) / Scale), static_cast<float>((bottom - top) / Scale) };
}

Vector2 MiddleOf(const Rect& area)
{
    return { area.x + area.width / 2, area.y + area.height / 2 };
}

std::uint8_t AlphaAt(const Pixels& pixels, int x, int y)
{
    return pixels.rgba[(static_cast<std::size_t>(y) * pixels.width + x) * 4 + 3];
}

/// Cuts off what is empty on all sides; the area follows. Empty when nothing is left.
void Trim(Pixels& pixels, Rect& area)
{
    int left = pixels.width, top = pixels.height, right = -1, bottom = -1;
    for (int y = 0; y < pixels.height; ++y) {
        for (int x = 0; x < pixels.width; ++x) {
            if (AlphaAt(pixels, x, y) > 8) {
                left = std::min(left, x);
                right = std::max(right, x);
                top = std::min(top, y);
                bottom = std::max(bottom, y);
            }
        }
    }
    if (right < 0) {
        pixels = {};
        return;
    }
    Pixels part { right - left + 1, bottom - top + 1, {} };
    for (int y = top; y <= bottom; ++y) {
        const std::uint8_t* row = &pixels.rgba[(static_cast<std::size_t>(y) * pixels.width + left) * 4];
        part.rgba.insert(part.rgba.end(), row, row + static_cast<std::ptrdiff_t>(part.width) * 4);
    }
    const auto size = static_cast<float>(1 / Scale);
    area = { area.x + static_cast<float>(left) * size, area.y + static_cast<float>(top) * size,
        static_cast<float>(part.width) * size, static_cast<float>(part.height) * size };
    pixels = std::move(part);
}

Json SpriteObject(const std::string& name, const std::string& sprite, Vector2 position, int order)
{
    return Members { { "name", name }, { "transform", Members { { "position", ListOf(position) } } },
        { "components",
            Json::List {
                Members { { "type", "SpriteRenderer" }, { "sprite", sprite }, { "sortingOrder", order } } } } };
}

/// What makes an object a thing to find: a picture, a shape to tap and the reaction.
Json ItemParts(const std::string& kind, Vector2 size, int order)
{
    return Json::List { Members {
                            { "type", "SpriteRenderer" }, { "sprite", "items/" + kind }, { "sortingOrder", order } },
        Members { { "type", "BoxCollider" }, { "size", ListOf(size) } }, Members { { "type", "InteractionItem" } } };
}

Json Group(const std::string& name, Json::List children = {})
{
    return Members { { "name", name }, { "children", std::move(children) } };
}

/// Whether it lies in this quarter, or where clouds over it reach: a little over the others. Waves reach less.
bool IsCoveredWith(std::int64_t area, Vector2 world)
{
    constexpr double Rim = 1.1;
    const double fromMiddle = world.x - Place::Width / 2 / Place::UnitsPerWorldUnit,
                 aboveMiddle = world.y - Place::Height / 2 / Place::UnitsPerWorldUnit;
    return (area % 2 == 0 ? fromMiddle : -fromMiddle) > -Rim && (area > 2 ? aboveMiddle : -aboveMiddle) > -Rim;
}

PlaceSources CheckedSources(const fs::path& folder)
{
    PlaceSources sources(folder);
    CheckSettings(sources);
    return sources;
}

/// A sound of the whole picture, or of one place in it.
Json SoundObject(const Json& sound)
{
    const bool hasPlace = sound.IsObject();
    const Json name = hasPlace ? sound["sound"] : sound;
    Json::List components { Members { { "type", "AudioSource" }, { "clip", name }, { "loops", true } } };
    Vector2 place;
    if (hasPlace) {
        const Json::List& at = sound["at"].Items();
        place = ToWorld({ static_cast<float>(at.at(0).ToNumber()), static_cast<float>(at.at(1).ToNumber()) });
        const double reach = sound["reach"].ToNumber() / Place::UnitsPerWorldUnit;
        components.push_back(Members { { "type", "PlaceSound" }, { "reach", reach } });
    }
    return Members { { "name", name }, { "transform", Members { { "position", ListOf(place) } } },
        { "components", std::move(components) } };
}

} // namespace

LevelFiles::LevelFiles(const fs::path& folder) : LevelFiles(folder, CheckedSources(folder)) { }

LevelFiles::LevelFiles(const fs::path& folder, const PlaceSources& sources)
    : place(folder),
      picture(place),
      movements(sources)
{
    settings = sources.settings;
    const std::vector<fs::path> hidden = sources.Files("hidden.txt");
    hiddenFile = (hidden.empty() ? sources.own / "hidden.txt" : hidden.back()).string();
    std::vector<fs::path> texts = sources.Files("names.json");
    for (const fs::path& other : sources.borrowed) {
        texts.insert(texts.begin(), other / "names.json");
    }
    for (const fs::path& file : texts) {
        const Json own = ReadJson(file);
        for (const auto& [name, translations] : own.Fields()) {
            names.Set(name, translations);
        }
    }
    std::vector<Placed> all = Locate({ &place.Items(), &place.Spots() });
    const auto firstSpot = all.begin() + static_cast<std::ptrdiff_t>(place.Items().size());
    spots.assign(firstSpot, all.end());
    all.erase(firstSpot, all.end());
    items = std::move(all);
    coins = Locate({ &place.Coins() });
}

std::vector<std::string> LevelFiles::Names(const std::string& map)
{
    return { "MapAsset", "SceneAsset", "AdapterAsset", "AdapterAssetMatch", "TreasurePosAsset.json",
        "TreasurePosAssetMatch.json", map + "_coin.ab", map + ".bundle", "picture_" + map + ".bundle", map + ".png" };
}

Rect LevelFiles::ThumbnailArea(const Json& settings)
{
    const Json::List& square = settings["thumbnail"].Items();
    const auto side = [&](std::size_t i) { return static_cast<float>(square.at(i).ToNumber()); };
    return { side(0), side(1), side(2), side(2) };
}

Bytes LevelFiles::Thumbnail(const fs::path& folder)
{
    const Rect area = ThumbnailArea(CheckedSources(folder).settings);
    const Place scenery(folder, Place::With::Scenery);
    return PlacePicture(scenery).Draw(area, 512 / area.width, PlacePicture::With::StillAndMoving).EncodePng();
}

Bytes LevelFiles::Make(const std::string& name) const
{
    const std::string& map = place.Name();
    const Rect thumbnail = ThumbnailArea(settings);
    const Rect whole { 0, 0, static_cast<float>(Place::Width), static_cast<float>(Place::Height) };
    if (name == "MapAsset") {
        return Map();
    }
    if (name == "SceneAsset") {
        return Scene();
    }
    if (name == "AdapterAsset") {
        return FindItAdapter();
    }
    if (name == "TreasurePosAsset.json") {
        return FindItText();
    }
    if (name == "AdapterAssetMatch") {
        return MatchAdapter();
    }
    if (name == "TreasurePosAssetMatch.json") {
        return ToBytes("{}\n"); // counted among the files; the adapter has the level
    }
    if (name == NooksFile) {
        return Nooks();
    }
    if (name == map + "_coin.ab") {
        return CoinAdapter();
    }
    if (name == map + ".bundle") {
        return Picture(map, thumbnail, 512);
    }
    if (name == "picture_" + map + ".bundle") {
        return Picture("picture_" + map, whole, 1440);
    }
    if (name == map + ".png") {
        return picture.Draw(thumbnail, 512 / thumbnail.width, PlacePicture::With::StillAndMoving).EncodePng();
    }
    throw engine::FormatFailure(map + ": a place has no file '" + name + "'");
}

// --- Where things are --------------------------------------------------------------------------

Rect LevelFiles::KindArea(const std::string& kind) const
{
    // Far enough from the picture's corner to be measured whole.
    Thing thing = place.Sample(kind);
    thing.foot = { 600, 600 };
    const Rect area = OnPixels(picture.Measure({ &thing })[0]);
    return { area.x - 600, area.y - 600, area.width, area.height };
}

Pixels LevelFiles::DrawKind(const std::string& kind, double pixelsPerUnit) const
{
    return picture.DrawThing(place.Sample(kind), KindArea(kind), pixelsPerUnit / Place::UnitsPerWorldUnit);
}

std::vector<LevelFiles::Placed> LevelFiles::Locate(const std::vector<const std::vector<HiddenItem>*>& lists) const
{
    std::vector<const HiddenItem*> hidden;
    for (const std::vector<HiddenItem>* list : lists) {
        for (const HiddenItem& item : *list) {
            hidden.push_back(&item);
        }
    }
    std::map<std::string, Vector2> middles;
    for (const HiddenItem* item : hidden) {
        if (!middles.contains(item->kind)) {
            middles[item->kind] = MiddleOf(KindArea(item->kind));
        }
    }
    std::vector<Placed> placed(hidden.size());
    InParallel(hidden.size(), [&](std::size_t i) {
        const Thing& thing = hidden[i]->thing;
        placed[i].kind = hidden[i]->kind;
        placed[i].position = ToWorld(thing.Point(middles.at(hidden[i]->kind)));
        placed[i].turn = -thing.turn;
        placed[i].moves = thing.moves;
        FindCover(*hidden[i], placed[i]);
    });
    // Each one above what is behind it and its cover: an even order for it, the next one for the cover.
    std::vector<std::size_t> byDepth(hidden.size());
    for (std::size_t i = 0; i < byDepth.size(); ++i) {
        byDepth[i] = i;
    }
    std::stable_sort(byDepth.begin(), byDepth.end(),
        [&](std::size_t a, std::size_t b) { return hidden[a]->thing.depth < hidden[b]->thing.depth; });
    int next = FirstItemOrder;
    for (const std::size_t i : byDepth) {
        // Saved games hold the orders of the others: a late one shares that of the one behind it.
        placed[i].order = hidden[i]->isLate ? std::max(next - 2, FirstItemOrder) : next;
        next += hidden[i]->isLate ? 0 : 2;
    }
    return placed;
}

void LevelFiles::FindCover(const HiddenItem& item, Placed& placed) const
{
    // Wide enough for all that the modes put here: a find, however it is turned, and guests who stand there.
    constexpr float Reach = 27;
    constexpr Vector2 GuestSize { 60, 46 };
    const Vector2 middle { placed.position.x * static_cast<float>(Place::UnitsPerWorldUnit),
        static_cast<float>(Place::Height) - placed.position.y * static_cast<float>(Place::UnitsPerWorldUnit) };
    const Vector2 foot = item.thing.foot;
    const float left = std::min(middle.x - Reach, foot.x - GuestSize.x / 2),
                top = std::min(middle.y - Reach, foot.y - GuestSize.y),
                right = std::max(middle.x + Reach, foot.x + GuestSize.x / 2);
    const Rect area = OnPixels({ left, top, right - left, middle.y + Reach - top });
    placed.coverArea = area;
    placed.cover = picture.DrawInFront(item.thing.depth, area, Scale);

    placed.visible = picture.VisibleShare(item.thing);
    Trim(placed.cover, placed.coverArea);
}

std::vector<std::string> LevelFiles::Kinds() const
{
    std::vector<std::string> kinds;
    const auto add = [&](const std::string& kind) {
        if (std::find(kinds.begin(), kinds.end(), kind) == kinds.end()) {
            kinds.push_back(kind);
        }
    };
    for (const Placed& item : items) {
        add(item.kind);
    }
    for (const auto& [kind, count] : place.Movable()) {
        add(kind);
    }
    return kinds;
}

std::vector<std::string> LevelFiles::Mistakes() const
{
    std::vector<std::string> mistakes;
    const std::pair<const char*, const std::vector<Placed>*> lists[] = { { "", &items }, { " (spot)", &spots },
        { " (coins)", &coins } };
    for (const auto& [note, list] : lists) {
        for (const Placed& item : *list) {
            if (item.visible < 0.33) {
                char text[160];
                std::snprintf(text, sizeof text, "%s%s at %.0f %.0f: only %.0f %% of it can be seen", item.kind.c_str(),
                    note, item.position.x * Place::UnitsPerWorldUnit,
                    Place::Height - item.position.y * Place::UnitsPerWorldUnit, item.visible * 100);
                mistakes.push_back(place.Name() + ": " + text);
            }
        }
    }
    if (place.Coins().empty()) {
        mistakes.push_back(hiddenFile + ": the coin hunt needs `coins`");
    }
    if (place.Pairs().empty()) {
        mistakes.push_back(hiddenFile + ": the Match level needs `pairs`");
    }
    // The next area opens at these numbers of finds. Nobody should have to find nearly all for that; movable ones
    // count as if they were there.
    constexpr int ToSpare = 12;
    int movable = 0;
    for (const auto& [kind, count] : place.Movable()) {
        movable += count;
    }
    const Json::List& areas = settings["unlockArea"].Items();
    auto closed = areas.begin();
    for (const int finds : { 20, 50, 100 }) {
        ++closed;
        const auto inSight = movable + std::ranges::count_if(items, [&](const Placed& item) {
            return std::none_of(
                closed, areas.end(), [&](const Json& area) { return IsCoveredWith(area.ToInteger(), item.position); });
        });
        if (const auto missing = finds + ToSpare - inSight; missing > 0) {
            mistakes.push_back(
                engine::Format("{}: quarter {} opens at {} finds, but only {} things are in sight until then: "
                               "hide {} more in the quarters before (`late` if players have the map)",
                    hiddenFile, closed->ToInteger(), finds, inSight, missing));
        }
    }
    return mistakes;
}

Json LevelFiles::Names(const std::vector<std::string>& kinds) const
{
    const Json::List& languages = names["languages"].Items();
    Json all = Json::Object();
    for (const std::string& kind : kinds) {
        // The looks of a kind share its name: their pictures tell them apart.
        const std::string name = names.Find(kind) != nullptr ? kind : kind.substr(0, kind.rfind('-'));
        const Json::List& texts = names[name].Items();
        if (texts.size() != languages.size()) {
            throw engine::FormatFailure((texts.empty() ? place.Name() + "/names.json" : names[name].Where()) + ": '"
                + name + "' has " + std::to_string(texts.size()) + " names, but there are "
                + std::to_string(languages.size()) + " languages");
        }
        Json record = Json::Object();
        for (std::size_t i = 0; i < texts.size(); ++i) {
            record.Set(languages[i].ToText(), texts[i].ToText());
        }
        all.Set(kind, std::move(record));
    }
    return all;
}

// --- Bundles -----------------------------------------------------------------------------------

void LevelFiles::AddAtlas(BundleWriter& bundle, const std::string& name, std::vector<Sprite> sprites)
{
    std::vector<engine::SpriteEntry> entries;
    std::vector<Pixels> pictures;
    for (Sprite& sprite : sprites) {
        engine::SpriteEntry entry;
        entry.name = sprite.name;
        entry.pixelsPerUnit = static_cast<float>(sprite.pixelsPerUnit);
        entries.push_back(std::move(entry));
        pictures.push_back(std::move(sprite.pixels));
    }
    AtlasPages atlas = PackAtlas(std::move(entries), pictures);
    std::vector<Bytes> pages;
    for (const Pixels& page : atlas.pages) {
        pages.push_back(engine::PackedPixels::Pack(page));
    }
    engine::AssetEntry entry;
    entry.name = name;
    entry.sprites = std::move(atlas.sprites);
    bundle.AddAtlas(std::move(entry), std::move(pages));
}

/// One template for each kind, its picture as it lies in the world, and a large one for the item bar.
void LevelFiles::AddItems(BundleWriter& bundle, const std::vector<std::string>& kinds, const std::string& thumbnails,
    std::vector<Sprite> others) const
{
    std::vector<Sprite> inWorld;
    for (const std::string& kind : kinds) {
        const Rect area = KindArea(kind);
        const Vector2 size = SizeInWorld(area);
        const double sharp = ThumbnailPixels / std::max(size.x, size.y);
        inWorld.push_back({ kind, DrawKind(kind, PixelsPerUnit), PixelsPerUnit });
        others.push_back({ kind, DrawKind(kind, sharp), sharp });
        const Json item = Members { { "name", kind }, { "components", ItemParts(kind, size, 0) } };
        bundle.AddText(AssetType::Template, kind, item.Print());
    }
    AddAtlas(bundle, "items", std::move(inWorld));
    AddAtlas(bundle, thumbnails, std::move(others));
}

Json LevelFiles::CoverObjects(const std::vector<Placed>& places, std::vector<Sprite>& sprites)
{
    Json::List objects;
    for (const Placed& item : places) {
        if (!item.cover.IsEmpty()) {
            const std::string name = "cover" + std::to_string(sprites.size());
            sprites.push_back({ name, item.cover, PixelsPerUnit });
            objects.push_back(SpriteObject(name, "covers/" + name, ToWorld(MiddleOf(item.coverArea)), item.order + 1));
        }
    }
    return objects;
}

Bytes LevelFiles::Map() const
{
    const Pixels whole = picture.Draw({ 0, 0, static_cast<float>(Place::Width), static_cast<float>(Place::Height) },
        Scale, PlacePicture::With::Still);
    BundleWriter bundle(place.Name() + "_map");
    const int width = whole.width / Columns, height = whole.height / Rows;
    std::vector<Bytes> tiles(Columns * Rows);
    InParallel(tiles.size(), [&](std::size_t i) {
        const int left = static_cast<int>(i) % Columns * width, top = static_cast<int>(i) / Columns * height;
        Pixels tile { width, height, {} };
        for (int y = 0; y < height; ++y) {
            const std::uint8_t* row = &whole.rgba[(static_cast<std::size_t>(top + y) * whole.width + left) * 4];
            tile.rgba.insert(tile.rgba.end(), row, row + static_cast<std::ptrdiff_t>(width) * 4);
        }
        tiles[i] = engine::PackedPixels::Pack(tile);
    });
    for (std::size_t i = 0; i < tiles.size(); ++i) {
        bundle.AddPicture("tile" + std::to_string(i + 1), std::move(tiles[i]), PixelsPerUnit);
    }
    const Json data = Members { { "mapPosW", Columns }, { "mapPosH", Rows }, { "noShowEffect", false },
        { "needSyncAnimation", settings["movingTogether"].IsList() ? settings["movingTogether"] : Json::Array() },
        { "noNeedSyncAnimation", settings["movingAlways"].IsList() ? settings["movingAlways"] : Json::Array() } };
    bundle.AddText(AssetType::Text, place.Name() + "_MapData", data.Print(true));
    return bundle.Finish();
}

/// What is too large for a cell of the culling grid goes to `big`, where the game hides nothing.
void LevelFiles::AddMovingThings(std::vector<Sprite>& sprites, Json::List& ordinary, Json::List& big) const
{
    for (const Thing& thing : place.Things()) {
        if (!thing.moves.empty()) {
            const Rect area = OnPixels(picture.Measure({ &thing })[0]);
            const std::string sprite = "moving" + std::to_string(sprites.size());
            sprites.push_back({ sprite, picture.DrawThing(thing, area, Scale), PixelsPerUnit });
            const Vector2 middle = ToWorld(MiddleOf(area));
            const bool isSmall = movements.StaysInItsCell(thing.moves, middle, SizeInWorld(area));
            (isSmall ? ordinary : big)
                .push_back(movements.Object(thing.piece->name, middle, thing.moves,
                    SpriteObject("Body", "covers/" + sprite, {}, static_cast<int>(sprites.size()))));
        }
    }
}

/// Things to find that ride on something moving. They are part of the scene, not of the level's text.
/// The game knows them again by where they are when it opens the level, so they rest until it has.
Json::List LevelFiles::MovingItems() const
{
    Json::List objects;
    for (const Placed& item : items) {
        if (!item.moves.empty()) {
            const Rect area = KindArea(item.kind);
            const Vector2 size = SizeInWorld(area);
            const Json thing =
                Members { { "name", item.kind }, { "components", ItemParts(item.kind, size, item.order) } };
            objects.push_back(movements.Object(
                item.kind + "Ride", item.position, item.moves, Group("Body", Json::List { thing }), true));
        }
    }
    return objects;
}

Bytes LevelFiles::Scene() const
{
    std::vector<Sprite> sprites;
    Json::List ordinary, big;
    AddMovingThings(sprites, ordinary, big);
    std::vector<Sprite> ridingSprites;
    for (const Placed& item : items) {
        const auto isThere = [&](const Sprite& sprite) { return sprite.name == item.kind; };
        if (!item.moves.empty() && std::none_of(ridingSprites.begin(), ridingSprites.end(), isThere)) {
            ridingSprites.push_back({ item.kind, DrawKind(item.kind, PixelsPerUnit), PixelsPerUnit });
        }
    }
    for (const std::vector<Placed>* places : { &items, &spots }) {
        const Json covers = CoverObjects(*places, sprites);
        ordinary.insert(ordinary.end(), covers.Items().begin(), covers.Items().end());
    }
    Json::List tiles, path;
    const double width = Place::Width / Columns, height = Place::Height / Rows;
    for (int i = 0; i < Columns * Rows; ++i) {
        const Vector2 middle { static_cast<float>((i % Columns + 0.5) * width),
            static_cast<float>((static_cast<int>(i / Columns) + 0.5) * height) };
        const Json::List renderer { Members { { "type", "SpriteRenderer" }, { "sortingOrder", -100 } } };
        tiles.push_back(Members { { "name", "tile" + std::to_string(i + 1) },
            { "transform", Members { { "position", ListOf(ToWorld(middle)) } } }, { "components", renderer } });
    }
    for (const Json& sound : settings["sounds"].Items()) {
        big.push_back(SoundObject(sound));
    }
    for (const Vector2 point : WayToChest) {
        path.push_back(Members { { "name", "Point" + std::to_string(path.size() + 1) },
            { "transform", Members { { "position", ListOf(point) } } } });
    }
    const Json scene = Members { { "objects",
        Json::List { Group("Map", std::move(tiles)), Group("Ordinary", std::move(ordinary)),
            Group("BigItem", std::move(big)), Group("Treasures"), Group("RandomTreasures"),
            Group("TreasuresOnWhatAnimation", MovingItems()), Group("TreasurePath", std::move(path)) } } };

    BundleWriter bundle(place.Name() + "_scene");
    bundle.AddText(AssetType::Scene, place.Name() + "_scene", scene.Print());
    for (const auto& [name, clip] : movements.Clips()) {
        bundle.AddText(AssetType::Data, "moves/" + name, clip);
    }
    AddAtlas(bundle, "covers", std::move(sprites));
    if (!ridingSprites.empty()) {
        AddAtlas(bundle, "items", std::move(ridingSprites));
    }
    return bundle.Finish();
}

Bytes LevelFiles::FindItAdapter() const
{
    // The areas that open later are shown when they do.
    std::vector<Sprite> areas;
    constexpr double Width = 420;
    for (int area = 1; area <= 4; ++area) {
        if (area == settings["unlockArea"].Items().front().ToInteger()) {
            continue;
        }
        const auto halfWidth = static_cast<float>(Place::Width / 2), halfHeight = static_cast<float>(Place::Height / 2);
        const Rect part { area % 2 == 0 ? halfWidth : 0, area < 3 ? halfHeight : 0, halfWidth, halfHeight };
        areas.push_back({ "area" + std::to_string(area),
            picture.Draw(part, Width / part.width, PlacePicture::With::StillAndMoving), PixelsPerUnit });
    }
    BundleWriter bundle(place.Name() + "_findit");
    AddItems(bundle, Kinds(), "ThumbnailSpriteAtlas", std::move(areas));
    return bundle.Finish();
}

Bytes LevelFiles::FindItText() const
{
    std::map<std::string, int> counts;
    const auto entry = [&](const std::string& kind, const Placed& at) {
        return Json(Members { { "ID", kind + "-" + std::to_string(++counts[kind]) }, { "prefabName", kind },
            { "pos", Point2(at.position) }, { "sortingOrder", at.order }, { "rotat", Rounded(at.turn) } });
    };
    Json::List fixed, movable, free;
    const auto addFixed = [&](bool isLate) {
        for (std::size_t i = 0; i < items.size(); ++i) {
            if (place.Items()[i].isLate != isLate) {
                continue;
            }
            if (items[i].moves.empty()) {
                fixed.push_back(entry(items[i].kind, items[i]));
            } else {
                ++counts[items[i].kind];
            }
        }
    };
    addFixed(false);
    for (const auto& [kind, count] : place.Movable()) {
        for (int i = 0; i < count; ++i) {
            movable.push_back(entry(kind, {}));
        }
    }
    addFixed(true); // saved games know the others by their ids
    if (spots.size() < movable.size() * 2) {
        throw engine::FormatFailure(place.Name() + ": movable things need twice as many spots");
    }
    for (const Placed& spot : spots) {
        free.push_back(
            Members { { "key", Point2(spot.position) }, { "value", spot.order }, { "rotat", Rounded(spot.turn) } });
    }
    Json perKind = Json::Object();
    for (const std::string& kind : Kinds()) {
        perKind.Set(kind, counts[kind]);
    }
    const Json::List& camera = settings["camera"].Items();
    const auto all = static_cast<std::int64_t>(items.size() + movable.size());
    const Json level = Members { { "cameraPos", Members { { "x", camera.at(0) }, { "y", camera.at(1) } } },
        { "cameraSize", camera.at(2) }, { "unlockArea", settings["unlockArea"] }, { "gameType", 1 },
        { "findItem", std::move(fixed) }, { "findItemAndCount", std::move(perKind) },
        { "randomPosAndOder", std::move(free) }, { "randomItem", std::move(movable) }, { "scaling", Json::Object() },
        { "ILDatas", Names(Kinds()) }, { "allCount", all } };
    return ToBytes(level.Print(true));
}

/// Everywhere where the main level hides something that rests.
std::vector<HidingPlace> LevelFiles::HidingPlaces() const
{
    std::vector<HidingPlace> places;
    const auto add = [&](const std::vector<HiddenItem>& hidden, const std::vector<Placed>& placed) {
        for (std::size_t i = 0; i < hidden.size(); ++i) {
            if (hidden[i].thing.moves.empty() && !hidden[i].isLate) {
                const auto& [kind, thing, footing, isLate] = hidden[i];
                places.push_back({ thing.foot, thing.depth, placed[i].order, footing });
            }
        }
    };
    add(place.Items(), items);
    add(place.Spots(), spots);
    return places;
}

/// Wherever the main level or the coin hunt hides something.
Bytes LevelFiles::Nooks() const
{
    std::vector<HidingPlace> all = HidingPlaces();
    for (const auto& [kind, coin, footing, isLate] : place.Coins()) {
        HidingPlace at { coin.foot, coin.depth, 0, footing, false };
        if (footing == Footing::Around) { // without a cover, guests stand in front of what the coin lies behind
            at.footing = Footing::Firm;
            at.depth = at.foot.y = static_cast<float>(coin.depth) + 2;
        }
        // In front of the covers of all finds behind it, as `Locate` orders them.
        const auto isBehind = [&](const HiddenItem& find) { return !find.isLate && find.thing.depth < at.depth; };
        const auto behind =
            std::ranges::count_if(place.Items(), isBehind) + std::ranges::count_if(place.Spots(), isBehind);
        at.order = FirstItemOrder + 2 * static_cast<int>(behind);
        all.push_back(at);
    }
    return ToBytes(FindNooks(picture, all).Print(true));
}

/// Things in several looks, each look twice.
Bytes LevelFiles::MatchAdapter() const
{
    PairPlaces hidingPlaces(place, picture, HidingPlaces());
    Json fixed = Json::Object();
    Json::List groups;
    std::vector<std::string> all;
    for (const PairedKind& kind : place.Pairs()) {
        const std::vector<std::string> looks = place.LooksOf(kind.kind);
        Json::List names, pairs;
        for (const std::string& look : looks) {
            const Vector2 middle = MiddleOf(KindArea(look));
            const auto at = [&](const HidingPlace& hiding) {
                return Json(
                    Members { { "pos", Point2(ToWorld(hiding.foot + middle)) }, { "sortingOrder", hiding.order } });
            };
            Json::List places;
            for (int i = 0; i < kind.count * (kind.isDrawn ? 2 : 1); ++i) { // twice as many as are drawn
                const auto taken = hidingPlaces.Take(look);
                if (!taken) {
                    throw engine::FormatFailure(place.Name() + ": there is no place left for a pair of '" + look + "'");
                }
                places.push_back(at(taken->first));
                places.push_back(at(taken->second));
                pairs.push_back(Members { { "pos1", at(taken->first) }, { "pos2", at(taken->second) } });
            }
            if (!kind.isDrawn) {
                fixed.Set(look, std::move(places));
            }
            names.push_back(look);
            all.push_back(look);
        }
        if (kind.isDrawn) {
            groups.push_back(Members { { "treasureNames", std::move(names) }, { "randomPairs", std::move(pairs) } });
        }
    }
    const Json::List& camera = settings["camera"].Items();
    const Json level = Members { { "cameraPos", Members { { "x", camera.at(0) }, { "y", camera.at(1) } } },
        { "orthographicSize", camera.at(2) }, { "randomGroups", std::move(groups) },
        { "fixedTreasures", std::move(fixed) }, { "nameAndILData", Names(all) }, { "scaling", Json::Object() } };
    BundleWriter bundle(place.Name() + "_match");
    AddItems(bundle, all, "TreasuresAtlas");
    bundle.AddText(AssetType::Text, "match_level_config", level.Print(true));
    return bundle.Finish();
}

Bytes LevelFiles::CoinAdapter() const
{
    constexpr int One = 1, Many = 2;
    Json::List places;
    for (const Placed& coin : coins) {
        places.push_back(Members { { "name", coin.kind }, { "locPos", Point3(coin.position.x, coin.position.y, 0) },
            { "rotate", Point3(0, 0, coin.turn) }, { "layer", coin.order },
            { "sizeType", coin.kind == "purse" ? Many : One } });
    }
    const std::vector<std::string> kinds { "coin", "purse" };
    const Json level = Members { { "AnimationCoinDatas", Json::Array() }, { "CoinDatas", std::move(places) },
        { "IlDatas", Names(kinds) }, { "scaling", Json::Object() } };
    std::vector<Sprite> sprites;
    const Json cover = Members { { "name", "Cove" }, { "children", CoverObjects(coins, sprites) } };
    BundleWriter bundle(place.Name() + "_coin");
    AddItems(bundle, kinds, "CoinSpriteAtlas");
    AddAtlas(bundle, "covers", std::move(sprites));
    bundle.AddText(AssetType::Template, "Cove", cover.Print());
    bundle.AddText(AssetType::Text, "CoinLevelMapData", level.Print(true));
    return bundle.Finish();
}

Bytes LevelFiles::Picture(const std::string& name, Rect area, double width) const
{
    BundleWriter bundle(name);
    bundle.AddPicture(
        name, engine::PackedPixels::Pack(picture.Draw(area, width / area.width, PlacePicture::With::StillAndMoving)));
    Bytes file(HeadOfPictures);
    const Bytes content = bundle.Finish();
    file.insert(file.end(), content.begin(), content.end());
    return file;
}

} // namespace contentpack
