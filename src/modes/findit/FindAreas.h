#pragma once

#include "engine/scene/Object.h"
#include "engine/types/OrderedMap.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace vistoro {

/// A thing that is still to be found.
struct AreaItem {
    engine::Ref<engine::Object> Transform;
    std::string prefabName; ///< its kind
    engine::Vector2 home; ///< where it lay at first: some ride away
};

/// What is still hidden in each quarter of a picture. Quarters are numbered as in
/// `UnlockAreaManager`. Their order here is that in which their first things came, and
/// within a quarter things keep theirs: the magnifier shows the last one.
class FindAreas {
public:
    using Items = engine::OrderedMap<int, std::vector<AreaItem>>;

    void SetTile(engine::Vector2 size) { tile = size; } ///< of the picture, world units
    int GetAreaNum(engine::Vector2 point) const; ///< beside the picture, that of the quarter next to it

    void Add(const engine::Ref<engine::Object>& item, const std::string& kind);
    void Remove(const engine::Ref<engine::Object>& item); ///< a report when it isn't there
    void Clear() { items.clear(); }

    const Items& All() const { return items; }
    int Count() const;
    std::vector<engine::Ref<engine::Object>> Objects() const;
    /// The things in these quarters, in order.
    std::vector<AreaItem> In(const std::vector<int>& areas) const;

private:
    engine::Vector2 tile;
    Items items;
};

} // namespace vistoro
