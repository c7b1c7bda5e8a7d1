#include "contentpack/ChallengeFiles.h"

#include "contentpack/NetworkFolder.h"
#include "contentpack/Nooks.h"
#include "contentpack/Picture.h"
#include "core/TextTools.h"
#include "engine/assets/BundleWriter.h"
#include "engine/json/Json.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <array>

namespace contentpack {

namespace fs = std::filesystem;
using engine::AssetType;
using engine::Json;
using engine::Vector2;
using Members = Json::Members;
using vistoro::ChallengeType;

namespace {

constexpr float PixelsPerUnit = 100; // as all that lies in a picture
constexpr float TouchSize = 0.95f; // world units: a person is 1 high
constexpr double ThumbnailPixels = 160;
constexpr Vector2 TileSize { 10.5f, 17.42f };
constexpr float Spacing = 1.6f; // between two targets, world units
constexpr int PlacesPerTarget = 3; // the level draws some of them each time
constexpr float CameraSize = 8;

struct Area {
    int left, bottom, right, top; // tiles, from 1
};
constexpr std::array Quarters { Area { 1, 1, 2, 2 }, Area { 3, 1, 4, 2 }, Area { 1, 3, 2, 4 }, Area { 3, 3, 4, 4 } };
constexpr std::array Halves { Area { 1, 1, 4, 2 }, Area { 1, 3, 4, 4 }, Area { 1, 1, 2, 4 } };
constexpr Area Whole { 1, 1, 4, 4 };

Area AreaOf(std::size_t index)
{
    return index < Quarters.size()                ? Quarters[index]
        : index < Quarters.size() + Halves.size() ? Halves[index - Quarters.size()]
                                                  : Whole;
}

/// World units. Balloons, thieves and puppies stand among the people; a diamond lies among the things.
float SizeOf(ChallengeType type)
{
    return type == ChallengeType::Diamond ? 0.6f : 0.95f;
}

/// What the drawing's own red becomes; one target looks like the others unless it is a balloon.
std::vector<std::pair<std::string, std::string>> LooksOf(ChallengeType type)
{
    if (type == ChallengeType::Balloon) {
        return { { "balloon-red", "EC574C" }, { "balloon-yellow", "FFC73A" }, { "balloon-blue", "4C9BE8" },
            { "balloon-green", "5CBF54" }, { "balloon-purple", "A078E0" } };
    }
    std::string name = engine::EnumName(type);
    name[0] = static_cast<char>(std::tolower(name[0]));
    return { { name, "EC574C" } };
}

} // namespace

void ChallengeFiles::Write(vistoro::ChallengeTypesLevelConfig list, const fs::path& folder) const
{
    list.url_base.clear();
    for (const auto& [type, levels] : list.allTypeBalloonLevels) {
        for (std::size_t i = 0; i < levels.size(); ++i) {
            const vistoro::ChallengeLevelData& level = levels[i];
            if (places.IsWanted(level.map_id)) {
                UpdateFile(
                    ServerPath(folder, list.GetAdapterUrl(type, level)), Adapter(type, static_cast<int>(i), level));
                LinkFile(places.File(level.map_id, level.map_id + ".bundle"),
                    ServerPath(folder, list.GetThumbnailUrl(type, level)));
            }
        }
    }
}

Bytes ChallengeFiles::Adapter(ChallengeType type, int index, const vistoro::ChallengeLevelData& level) const
{
    const Area area = AreaOf(static_cast<std::size_t>(index));
    const engine::Rect room { TileSize.x * static_cast<float>(area.left - 1) + 1,
        TileSize.y * static_cast<float>(area.bottom - 1) + 1,
        TileSize.x * static_cast<float>(area.right - area.left + 1) - 2,
        TileSize.y * static_cast<float>(area.top - area.bottom + 1) - 2 };
    const auto looks = LooksOf(type);
    const float targetSize = SizeOf(type);

    const Guest guest = type == ChallengeType::Diamond ? Guest::Thing : Guest::Person;
    std::vector<Vector2> taken;
    Json::List targets;
    for (const auto& [foot, order] : NooksOf(places, level.map_id, guest, level.adapter.name)) {
        const Vector2 middle = foot + Vector2 { 0, targetSize / 2 };
        const auto isNear = [&](Vector2 other) { return (other - middle).Length() < Spacing; };
        if (std::ssize(taken) < level.treasure_count * PlacesPerTarget && room.Contains(middle)
            && std::ranges::none_of(taken, isNear)) {
            taken.push_back(middle);
            const std::string& look = looks[taken.size() % looks.size()].first;
            targets.push_back(Members { { "name", look },
                { "transform", Members { { "position", Json::List { middle.x, middle.y } } } },
                { "components",
                    Json::List { Members { { "type", "SpriteRenderer" }, { "sprite", "items/" + look },
                                     { "sortingOrder", order } },
                        Members { { "type", "BoxCollider" }, { "size", Json::List { TouchSize, TouchSize } } },
                        Members { { "type", "InteractionItem" } } } } });
        }
    }
    if (std::ssize(taken) < level.treasure_count) {
        throw engine::FormatFailure(level.adapter.name + ": there is room for " + std::to_string(taken.size())
            + " targets, not for " + std::to_string(level.treasure_count) + ": hide more in " + level.map_id);
    }

    Json colors = Json::Object();
    engine::BundleWriter bundle(level.adapter.name);
    std::string drawingName = engine::EnumName(type);
    drawingName[0] = static_cast<char>(std::tolower(drawingName[0]));
    const Bytes drawing = ReadFile(art / (drawingName + ".svg"));
    const Light light = places.LightOf(level.map_id).Weaker(); // as on the finds of the place
    for (const auto& [look, color] : looks) {
        colors.Set(look, color);
        const std::string svg = vistoro::Replace(std::string(drawing.begin(), drawing.end()), "#EC574C", "#" + color);
        constexpr double Drawn = 128; // units of the drawing
        const auto add = [&](const std::string& name, const std::string& picture, double pixels) {
            const Bytes file(picture.begin(), picture.end());
            bundle.AddPicture(name, MakePicture(cache, file, pixels / Drawn, drawingName).EncodePng(),
                static_cast<float>(pixels) / targetSize);
        };
        add("items/" + look, light.On(svg), PixelsPerUnit * targetSize);
        add("ChallengesThumbnail/" + look, svg, ThumbnailPixels);
    }
    const Vector2 middle = room.Center();
    const Json config = Members { { "area",
                                      std::to_string(area.left) + "-" + std::to_string(area.bottom) + "|"
                                          + std::to_string(area.right) + "-" + std::to_string(area.top) },
        { "cameraPos", Members { { "x", middle.x }, { "y", middle.y } } }, { "cameraSize", CameraSize },
        { "time", level.time }, { "showTreasureNum", level.treasure_count }, { "colors", colors },
        { "clearItemPath", Json::Array() }, { "ILDatas", Json::Object() } };
    bundle.AddText(AssetType::Text, "ChallengeLevelConfig", config.Print(true));
    const Json all = Members { { "name", "Challenges" }, { "children", std::move(targets) } };
    bundle.AddText(AssetType::Template, "Challenges", all.Print());
    return bundle.Finish();
}

} // namespace contentpack
