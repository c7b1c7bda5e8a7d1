#include "modes/challenge/ChallengeLevelConfig.h"

#include "engine/text/TextTags.h"
#include "engine/types/Failure.h"
#include "engine/types/Type.h"

#include <cstdio>

namespace vistoro {

void ChallengeLevelConfig::Describe(engine::Type<ChallengeLevelConfig>& type)
{
    type.Field("area", &ChallengeLevelConfig::area);
    type.Field("cameraPos", &ChallengeLevelConfig::cameraPos);
    type.Field("cameraSize", &ChallengeLevelConfig::cameraSize);
    type.Field("time", &ChallengeLevelConfig::time);
    type.Field("showTreasureNum", &ChallengeLevelConfig::showTreasureNum);
    type.Field("colors", &ChallengeLevelConfig::colors);
    type.Field("clearItemPath", &ChallengeLevelConfig::clearItemPath);
    type.Field("ILDatas", &ChallengeLevelConfig::ILDatas);
}

engine::Color ChallengeLevelConfig::GetColor(const std::string& name) const
{
    const std::string* text = colors.Find(name);
    std::string code = text ? *text : std::string();
    if (code.size() == 3 || code.size() == 4) { // one digit for each part
        std::string twice;
        for (const char digit : code) {
            twice.append(2, digit);
        }
        code = twice;
    }
    return engine::FindTextColor("#" + code).value_or(engine::Color { 1, 1, 1, 1 });
}

engine::Rect ChallengeLevelConfig::AreaOf(engine::Vector2 tile) const
{
    int left = 0, bottom = 0, right = 0, top = 0;
    if (std::sscanf(area.c_str(), "%d-%d|%d-%d", &left, &bottom, &right, &top) != 4 || left < 1 || bottom < 1
        || right < left || top < bottom) {
        throw engine::FormatFailure("'" + area + "' is no area of a picture");
    }
    const auto width = static_cast<float>(right - left + 1), height = static_cast<float>(top - bottom + 1);
    return { tile.x * static_cast<float>(left - 1), tile.y * static_cast<float>(bottom - 1), tile.x * width,
        tile.y * height };
}

} // namespace vistoro
