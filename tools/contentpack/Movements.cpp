#include "contentpack/Movements.h"

#include "contentpack/Cache.h"
#include "contentpack/Chance.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <cmath>

namespace contentpack {

namespace fs = std::filesystem;
using engine::Json;
using engine::Vector2;
using Members = Json::Members;

namespace {

constexpr float CellSize = 5, CellMargin = 1; ///< as the game has them

/// How far a clip carries what it moves.
struct Sway {
    Vector2 lowest, highest;
};

Sway SwayOf(const std::string& clip)
{
    Sway sway;
    const Json data = Json::Parse(clip);
    for (const Json& track : data["tracks"].Items()) {
        if (track["value"].ToText() != "Position") {
            continue;
        }
        for (const Json& key : track["keys"].Items()) { // time, x, y
            const auto x = static_cast<float>(key.Items().at(1).ToNumber());
            const auto y = static_cast<float>(key.Items().at(2).ToNumber());
            sway.lowest = { std::min(sway.lowest.x, x), std::min(sway.lowest.y, y) };
            sway.highest = { std::max(sway.highest.x, x), std::max(sway.highest.y, y) };
        }
    }
    return sway;
}

bool StaysInItsCell(float middle, float from, float to)
{
    const float start = std::floor(middle / CellSize) * CellSize;
    return middle + from >= start - CellMargin && middle + to <= start + CellSize + CellMargin;
}

} // namespace

Movements::Movements(const PlaceSources& sources)
    : together(sources.settings["movingTogether"]),
      place(sources.own.filename())
{
    for (const fs::path& folder : sources.Files("moves")) {
        for (const fs::path& file : FilesIn(folder, ".json")) {
            clips[file.stem()] = ReadText(file);
        }
    }
}

const std::string& Movements::Clip(const std::string& name) const
{
    const auto found = clips.find(name);
    if (found == clips.end()) {
        throw engine::FormatFailure(place + ": there is no moves/" + name + ".json");
    }
    return found->second;
}

bool Movements::KeepsStep(const std::string& name) const
{
    const Json::List& groups = together.Items();
    return std::any_of(groups.begin(), groups.end(), [&](const Json& group) {
        const Json::List& names = group.Items();
        return std::any_of(names.begin(), names.end(), [&](const Json& one) { return one.ToText() == name; });
    });
}

Json Movements::Object(
    const std::string& name, Vector2 position, const std::string& clip, Json body, bool restsFirst) const
{
    Clip(clip);
    Chance chance(name + std::to_string(position.x));
    const double speed = KeepsStep(name) ? 1 : std::round(chance.Between(0.8, 1.2) * 1000) / 1000;
    Json::List states;
    if (restsFirst) {
        states.push_back(Members {
            { "name", "Rest" }, { "clip", "moves/rest" }, { "next", Json::List { Members { { "state", "Move" } } } } });
    }
    states.push_back(Members { { "name", "Move" }, { "clip", "moves/" + clip }, { "speed", speed } });
    const Json::List at { std::round(position.x * 1000.0) / 1000, std::round(position.y * 1000.0) / 1000 };
    return Members { { "name", name }, { "transform", Members { { "position", at } } },
        { "components", Json::List { Members { { "type", "Animator" }, { "states", std::move(states) } } } },
        { "children", Json::List { std::move(body) } } };
}

bool Movements::StaysInItsCell(const std::string& clip, Vector2 middle, Vector2 size) const
{
    const Sway sway = SwayOf(Clip(clip));
    return contentpack::StaysInItsCell(middle.x, sway.lowest.x - size.x / 2, sway.highest.x + size.x / 2)
        && contentpack::StaysInItsCell(middle.y, sway.lowest.y - size.y / 2, sway.highest.y + size.y / 2);
}

} // namespace contentpack
