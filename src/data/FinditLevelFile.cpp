#include "data/FinditLevelFile.h"

#include "core/SerializeTools.h"
#include "engine/types/Type.h"

namespace vistoro {

void LevelItemData::Describe(engine::Type<LevelItemData>& type)
{
    type.Field("ID", &LevelItemData::ID);
    type.Field("prefabName", &LevelItemData::prefabName);
    type.Field("pos", &LevelItemData::pos);
    type.Field("sortingOrder", &LevelItemData::sortingOrder);
    type.Field("rotat", &LevelItemData::rotat);
}

void Vector2AndInt::Describe(engine::Type<Vector2AndInt>& type)
{
    type.Field("key", &Vector2AndInt::key);
    type.Field("value", &Vector2AndInt::value);
    type.Field("rotat", &Vector2AndInt::rotat);
}

void LevelAndUI::LevelData::Describe(engine::Type<LevelData>& type)
{
    type.Field("cameraPos", &LevelData::cameraPos);
    type.Field("cameraSize", &LevelData::cameraSize);
    type.Field("unlockArea", &LevelData::unlockArea);
    type.Field("gameType", &LevelData::gameType);
    type.Field("findItem", &LevelData::findItem);
    type.Field("findItemAndCount", &LevelData::findItemAndCount);
    type.Field("randomPosAndOder", &LevelData::randomPosAndOder);
    type.Field("randomItem", &LevelData::randomItem);
    type.Field("scaling", &LevelData::scaling);
    type.Field("ILDatas", &LevelData::ILDatas);
    type.Field("allCount", &LevelData::allCount);
}

LevelAndUI::LevelData LevelAndUI::LevelData::Read(std::string_view text)
{
    auto level = SerializeTools::JsonStringToObj<LevelData>(text);
    if (level.findItem.empty() && level.randomItem.empty()) {
        throw engine::FormatFailure("the level has nothing to find");
    }
    return level;
}

int LevelAndUI::LevelData::AllCount() const
{
    if (allCount != 0) {
        return allCount;
    }
    int sum = 0;
    for (const auto& [kind, count] : findItemAndCount) {
        sum += count;
    }
    return sum;
}

} // namespace vistoro
