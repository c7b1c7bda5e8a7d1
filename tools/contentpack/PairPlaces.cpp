#include "contentpack/PairPlaces.h"

#include <algorithm>

namespace contentpack {

namespace {

constexpr float FromTwin = 700; ///< the width of two screens when one looks closely
constexpr double Enough = 0.55; ///< of it must show: the detail that tells it apart, too

float Distance(const HidingPlace& a, const HidingPlace& b)
{
    return (a.foot - b.foot).Length();
}

} // namespace

PairPlaces::PairPlaces(const Place& place, const PlacePicture& picture, std::vector<HidingPlace> places)
    : place(place),
      picture(picture)
{
    while (!places.empty()) {
        const auto room = [this](const HidingPlace& at) {
            float nearest = Place::Height;
            for (const HidingPlace& other : free) {
                nearest = std::min(nearest, Distance(at, other));
            }
            return nearest;
        };
        const auto next = std::ranges::max_element(places, {}, room);
        free.push_back(*next);
        places.erase(next);
    }
}

bool PairPlaces::CanBeSeen(const std::string& look, const HidingPlace& at) const
{
    Thing thing = place.Sample(look);
    thing.foot = at.foot;
    thing.depth = at.depth;
    return picture.VisibleShare(thing) >= Enough;
}

std::optional<std::pair<HidingPlace, HidingPlace>> PairPlaces::Take(const std::string& look)
{
    for (auto one = free.begin(); one != free.end(); ++one) {
        if (!CanBeSeen(look, *one)) {
            continue;
        }
        const auto twin = std::find_if(one + 1, free.end(),
            [&](const HidingPlace& at) { return Distance(*one, at) > FromTwin && CanBeSeen(look, at); });
        if (twin == free.end()) {
            continue;
        }
        const std::pair taken(*one, *twin);
        free.erase(twin);
        free.erase(one);
        return taken;
    }
    return {};
}

} // namespace contentpack
