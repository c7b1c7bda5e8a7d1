#include "contentpack/EventsFiles.h"

#include "contentpack/NetworkFolder.h"
#include "contentpack/Nooks.h"
#include "contentpack/Picture.h"
#include "contentpack/Place.h"
#include "engine/assets/BundleWriter.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"
#include "modes/events/ThemeTypeMgr.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace contentpack {

namespace fs = std::filesystem;
using engine::AssetType;
using engine::Json;
using engine::Rect;
using engine::Vector2;
using Members = Json::Members;

namespace {

constexpr float PixelsPerUnit = 100; // as all that lies in a picture
constexpr double ThumbnailPixels = 160; // the longer side
constexpr double OwnWorldUnit = 170; // of the drawings made for events: units that are one in the world
constexpr Vector2 QuarterSize { 21, 34.84f };
constexpr float Margin = 1.2f; // to the edge of the quarter, world units
constexpr float TopMargin = 2.6f; // the view ends there, under the time and the stars
constexpr float Spacing = 1.3f; // between two things, world units
constexpr float ThingHeight = 0.72f;
constexpr std::size_t MostThings = 24; // the level draws some of them each time
constexpr float CameraSize = 8;

Json PointOf(Vector2 point)
{
    return Members { { "x", point.x }, { "y", point.y } };
}

std::string Document(const Rect& area, const std::string& content)
{
    return engine::Format("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"{2}\" height=\"{3}\" "
                          "viewBox=\"{0} {1} {2} {3}\">{4}</svg>",
        area.x, area.y, area.width, area.height, content);
}

} // namespace

EventsFiles::EventsFiles(const Places& places, const Cache& cache, fs::path maps, fs::path folder)
    : places(places),
      cache(cache),
      art(std::move(folder)),
      names(ReadJson(art / "names.json"))
{
    for (const char* map : { "shared", "ocean", "newyork" }) {
        pieces.ReadColours(maps / map / "colours.json");
        for (const fs::path& file : FilesIn(maps / map, ".svg")) {
            if (file.filename() != "ground.svg") {
                pieces.ReadPieces(file);
            }
        }
        const Json known = ReadJson(maps / map / "names.json");
        for (const auto& [name, texts] : known.Fields()) {
            names.Set(name, texts);
        }
    }
}

void EventsFiles::Write(vistoro::EventsTypesLevelConfig list, const fs::path& folder) const
{
    list.url_base.clear();
    for (const vistoro::EventsTypeLevel& theme : list.allThemeLevels) {
        UpdateFile(ServerPath(folder, list.GetAdapterUrl(theme.Levels.at(0))), Adapter(theme.ThemeType, theme.Levels));
    }
}

EventsFiles::Drawing EventsFiles::Find(const std::string& thing) const
{
    if (const fs::path own = art / (thing + ".svg"); fs::exists(own)) {
        return { ReadFile(own), { 128, 128 }, OwnWorldUnit };
    }
    // A piece of a map, or one of the looks of a piece.
    Choices choices;
    const Piece* piece = pieces.Find(thing);
    if (piece != nullptr && piece->room < 0) {
        piece = pieces.Find(thing.substr(0, thing.rfind('-')));
        choices.emplace_back("look", "@" + thing);
    }
    if (piece == nullptr) {
        throw engine::FormatFailure("there is no drawing of '" + thing + "'");
    }
    Chance chance(thing);
    const std::string content = pieces.Definitions()
        + pieces.Fill(R"svg(<g id="thing" transform="translate(200 200)" stroke="{ink}" stroke-width="3" )svg"
                      R"svg(stroke-linejoin="round" stroke-linecap="round">)svg",
            {}, chance, thing)
        + pieces.Draw(*piece, choices, chance) + "</g>";
    const std::string whole = Document({ 0, 0, 400, 400 }, content);
    const Rect drawn =
        MeasureSvg({ reinterpret_cast<const std::uint8_t*>(whole.data()), whole.size() }, { "#thing" }, thing)[0];
    const Rect area { std::floor(drawn.x) - 1, std::floor(drawn.y) - 1, std::ceil(drawn.width) + 3,
        std::ceil(drawn.height) + 3 };
    const std::string cut = Document(area, content);
    return { Bytes(cut.begin(), cut.end()), { area.width, area.height }, Place::UnitsPerWorldUnit };
}

Bytes EventsFiles::Adapter(int theme, const std::vector<vistoro::EventLevelData>& levels) const
{
    const std::string name = engine::EnumName(static_cast<vistoro::EThemeType>(theme));
    const Json themes = ReadJson(art / "themes.json");
    const Json::List& things = themes[name].Items();
    engine::BundleWriter bundle(name);
    for (const Json& thing : things) {
        const std::string& kind = thing.ToText();
        const Drawing drawing = Find(kind);
        const auto add = [&](const std::string& picture, double scale, double pixelsPerUnit) {
            bundle.AddPicture(
                picture, MakePicture(cache, drawing.svg, scale, kind).EncodePng(), static_cast<float>(pixelsPerUnit));
        };
        add("items/" + kind, PixelsPerUnit / drawing.worldUnit, PixelsPerUnit);
        const double sharp = ThumbnailPixels / std::max(drawing.size.x, drawing.size.y);
        add("TreasuresAtlas_Events/" + kind, sharp, sharp * drawing.worldUnit);
        const Vector2 size = drawing.size / static_cast<float>(drawing.worldUnit);
        const Json item = Members { { "name", kind },
            { "components",
                Json::List { Members { { "type", "SpriteRenderer" }, { "sprite", "items/" + kind } },
                    Members { { "type", "BoxCollider" }, { "size", Json::List { size.x, size.y } } },
                    Members { { "type", "InteractionItem" } } } } };
        bundle.AddText(AssetType::Template, kind, item.Print());
    }
    Json::List layouts;
    for (const vistoro::EventLevelData& level : levels) {
        if (places.IsWanted(level.map_id)) {
            layouts.push_back(Level(theme, level, things));
        }
    }
    const Json data = Members { { "gameType", "Events" }, { "themeType", theme },
        { "allLevelDatas", std::move(layouts) }, { "nameAndILData", Names(things) } };
    bundle.AddText(AssetType::Text, name + "_treasure_pos", data.Print(true));
    return bundle.Finish();
}

Json EventsFiles::Level(int theme, const vistoro::EventLevelData& level, const Json::List& things) const
{
    const std::size_t quarter = (static_cast<std::size_t>(theme) + Chance(level.scene_id).Pick(4)) % 4;
    const int left = quarter % 2 == 0 ? 1 : 3, bottom = quarter < 2 ? 1 : 3; // tiles, from 1
    const Rect room { QuarterSize.x * static_cast<float>(quarter % 2) + Margin,
        QuarterSize.y * static_cast<float>(quarter / 2) + Margin, QuarterSize.x - 2 * Margin,
        QuarterSize.y - Margin - TopMargin };

    std::vector<Vector2> taken;
    Json::List fixed;
    for (const auto& [foot, order] : NooksOf(places, level.map_id, Guest::Thing, level.scene_id)) {
        const Vector2 middle = foot + Vector2 { 0, ThingHeight / 2 };
        const auto isNear = [&](Vector2 other) { return (other - middle).Length() < Spacing; };
        if (taken.size() < MostThings && room.Contains(middle) && std::ranges::none_of(taken, isNear)) {
            fixed.push_back(Members { { "prefabName", things[taken.size() % things.size()] },
                { "pos", PointOf(middle) }, { "sortingOrder", order } });
            taken.push_back(middle);
        }
    }
    constexpr std::size_t FewestThings = 12; // the longest level looks for ten
    if (taken.size() < FewestThings) {
        throw engine::FormatFailure(engine::Format("{}: quarter {} of {} has room for {} things only: hide more there",
            level.scene_id, quarter + 1, level.map_id, taken.size()));
    }
    return Members { { "sceneId", level.scene_id }, { "cameraPos", PointOf(room.Center()) },
        { "orthographic_size", CameraSize },
        { "showAreas", engine::Format("{}-{}|{}-{}", left, bottom, left + 1, bottom + 1) },
        { "followUpPrefabName", "" }, { "fixedTreasureDatas", std::move(fixed) },
        { "followUpEventsPosData", Json::Array() }, { "scaling", Json::Object() } };
}

Json EventsFiles::Names(const Json::List& things) const
{
    const Json::List& languages = names["languages"].Items();
    Json all = Json::Object();
    for (const Json& thing : things) {
        const std::string& kind = thing.ToText();
        const Json& texts = names[names.Find(kind) != nullptr ? kind : kind.substr(0, kind.rfind('-'))];
        Json record = Json::Object();
        if (texts.IsText()) { // the same everywhere
            record.Set("en", texts);
        } else {
            for (std::size_t i = 0; i < languages.size(); ++i) {
                record.Set(languages[i].ToText(), texts.Items().at(i));
            }
        }
        all.Set(kind, std::move(record));
    }
    return all;
}

} // namespace contentpack
