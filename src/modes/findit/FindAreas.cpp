#include "modes/findit/FindAreas.h"

#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Object;
using engine::Ref;

int FindAreas::GetAreaNum(engine::Vector2 point) const
{
    return 1 + (point.x < 2 * tile.x ? 0 : 1) + (point.y < 2 * tile.y ? 0 : 2);
}

void FindAreas::Add(const Ref<Object>& item, const std::string& kind)
{
    const engine::Vector2 home = item->GetTransform().Position().XY();
    items[GetAreaNum(home)].push_back({ item, kind, home });
}

void FindAreas::Remove(const Ref<Object>& item)
{
    // Things that ride on something may have left the quarter they were counted in.
    for (auto& [area, hidden] : items) {
        const auto found = std::find_if(
            hidden.begin(), hidden.end(), [&](const AreaItem& candidate) { return candidate.Transform == item; });
        if (found != hidden.end()) {
            hidden.erase(found);
            return;
        }
    }
    FirebaseUtil::LogException(
        std::make_exception_ptr(engine::KeyNotFound("没有找到配配的对象：请检查：" + item->Name())));
}

int FindAreas::Count() const
{
    int count = 0;
    for (const auto& [area, hidden] : items) {
        count += static_cast<int>(hidden.size());
    }
    return count;
}

std::vector<Ref<Object>> FindAreas::Objects() const
{
    std::vector<Ref<Object>> objects;
    for (const auto& [area, hidden] : items) {
        for (const AreaItem& item : hidden) {
            objects.push_back(item.Transform);
        }
    }
    return objects;
}

std::vector<AreaItem> FindAreas::In(const std::vector<int>& areas) const
{
    std::vector<AreaItem> found;
    for (const auto& [area, hidden] : items) {
        if (std::find(areas.begin(), areas.end(), area) != areas.end()) {
            found.insert(found.end(), hidden.begin(), hidden.end());
        }
    }
    return found;
}

} // namespace vistoro
