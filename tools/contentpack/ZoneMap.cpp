#include "contentpack/ZoneMap.h"

#include "contentpack/Picture.h"

namespace contentpack {

namespace {

constexpr double MaskScale = 0.25;

} // namespace

void ZoneMap::SetGround(std::string svg, std::string file)
{
    ground = std::move(svg);
    source = std::move(file);
    masks.clear();
}

std::string ZoneMap::MistakeIn(const std::vector<std::string>& names) const
{
    for (const std::string& name : names) {
        const std::string zone = name.substr(name.starts_with('-') ? 1 : 0);
        if (ground.find("id=\"" + zone + "\"") == ground.npos) {
            return "there is no zone '" + zone + "' in " + source;
        }
    }
    return {};
}

bool ZoneMap::Contains(const std::vector<std::string>& names, engine::Vector2 point) const
{
    bool isInside = false;
    for (const std::string& name : names) {
        if (name.starts_with('-')) {
            if (IsIn(name.substr(1), point)) {
                return false;
            }
        } else {
            isInside = isInside || IsIn(name, point);
        }
    }
    return isInside;
}

bool ZoneMap::IsIn(const std::string& zone, engine::Vector2 point) const
{
    auto mask = masks.find(zone);
    if (mask == masks.end()) {
        const std::span bytes(reinterpret_cast<const std::uint8_t*>(ground.data()), ground.size());
        mask = masks.emplace(zone, DrawSvg(bytes, MaskScale, source, "#" + zone)).first;
    }
    const engine::Pixels& pixels = mask->second;
    const int x = static_cast<int>(point.x * MaskScale), y = static_cast<int>(point.y * MaskScale);
    return x >= 0 && y >= 0 && x < pixels.width && y < pixels.height
        && pixels.rgba[(static_cast<std::size_t>(y) * pixels.width + x) * 4 + 3] > 64;
}

} // namespace contentpack
