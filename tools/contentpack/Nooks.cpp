#include "contentpack/Nooks.h"

#include "contentpack/Chance.h"
#include "contentpack/Parallel.h"
#include "engine/types/Format.h"

#include <algorithm>

namespace contentpack {

using engine::Json;
using engine::Rect;
using engine::Vector2;
using Members = Json::Members;

namespace {

constexpr Vector2 ThingSize { 42, 42 }, PersonSize { 56, 66 }; // units of the picture
constexpr float ThingFoot = 20, Stride = 44, Legs = 26;
constexpr double Bare = 0.01, Much = 0.4, MuchOfMiddle = 0.3; // how much of it is hidden

/// What somebody or something there would fill.
Rect AreaAt(Vector2 foot, Vector2 size)
{
    return { foot.x - size.x / 2, foot.y - size.y, size.x, size.y };
}

/// Be it in front or behind.
bool IsOnHead(const PlacePicture& picture, Vector2 foot, float width)
{
    constexpr float Head = 30;
    return picture.CoversFace({ foot.x - width / 2, foot.y, width, Head }, Place::Height);
}

Json Write(const HidingPlace& at, bool isCovered)
{
    return Members { { "x", at.foot.x }, { "y", at.foot.y }, { "order", at.order }, { "isCovered", isCovered } };
}

/// Null where no thing can hide.
Json ForThing(const PlacePicture& picture, const HidingPlace& at)
{
    const Rect area = AreaAt(at.foot, ThingSize), middle { at.foot.x - 10, at.foot.y - 31, 20, 21 };
    const bool isSeen = picture.HiddenShare(area, at.depth) < (at.hasCover ? Much : Bare)
        && picture.HiddenShare(middle, at.depth) < MuchOfMiddle;
    const bool isInFace = picture.CoversFace(area, at.depth) || IsOnHead(picture, at.foot, ThingFoot);
    return isSeen && !isInFace ? Write(at, false) : Json();
}

/// Null where nobody can.
Json ForPerson(const PlacePicture& picture, const HidingPlace& at)
{
    Rect area = AreaAt(at.foot, PersonSize);
    if (at.footing == Footing::None || picture.CoversFace(area, at.depth)) {
        return {};
    }
    if (picture.HiddenShare(area, at.depth) < Bare) {
        return at.footing == Footing::Firm && !IsOnHead(picture, at.foot, Stride) ? Write(at, false) : Json();
    }
    area.height -= Legs;
    return at.hasCover && picture.HiddenShare(area, at.depth) < Bare ? Write(at, true) : Json();
}

Nook Read(const Json& nook)
{
    const Vector2 foot { static_cast<float>(nook["x"].ToNumber()),
        static_cast<float>(Place::Height - nook["y"].ToNumber()) };
    return { foot / static_cast<float>(Place::UnitsPerWorldUnit), static_cast<int>(nook["order"].ToInteger()) };
}

} // namespace

Json FindNooks(const PlacePicture& picture, const std::vector<HidingPlace>& places)
{
    std::vector<Json> things(places.size()), people(places.size());
    InParallel(places.size(), [&](std::size_t i) {
        things[i] = ForThing(picture, places[i]);
        people[i] = ForPerson(picture, places[i]);
    });
    for (std::vector<Json>* list : { &things, &people }) {
        std::erase_if(*list, [](const Json& nook) { return nook.IsNull(); });
    }
    return Members { { "things", std::move(things) }, { "people", std::move(people) } };
}

std::vector<Nook> NooksOf(const Places& places, const std::string& map, Guest guest, const std::string& level)
{
    const Json file = ReadJson(places.File(map, NooksFile));
    struct Ranked {
        std::pair<bool, double> rank;
        Nook nook;
    };
    std::vector<Ranked> all;
    for (const Json& nook : file[guest == Guest::Person ? "people" : "things"].Items()) {
        Chance chance(engine::Format("{} {} {}", level, nook["x"].ToNumber(), nook["y"].ToNumber()));
        all.push_back({ { !nook["isCovered"].ToBool(), chance.Between(0, 1) }, Read(nook) });
    }
    std::ranges::sort(all, {}, &Ranked::rank);
    std::vector<Nook> nooks;
    std::ranges::transform(all, std::back_inserter(nooks), &Ranked::nook);
    return nooks;
}

} // namespace contentpack
