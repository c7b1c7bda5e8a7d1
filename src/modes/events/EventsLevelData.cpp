#include "modes/events/EventsLevelData.h"

#include "engine/types/Type.h"

namespace vistoro {

void FixedEventsPosData::Describe(engine::Type<FixedEventsPosData>& type)
{
    type.Field("prefabName", &FixedEventsPosData::prefabName);
    type.Field("pos", &FixedEventsPosData::pos);
    type.Field("sortingOrder", &FixedEventsPosData::sortingOrder);
}

void FollowUpEventsPosData::Describe(engine::Type<FollowUpEventsPosData>& type)
{
    type.Field("goodsName", &FollowUpEventsPosData::goodsName);
    type.Field("prefabName", &FollowUpEventsPosData::prefabName);
}

void EventsOneLevelData::Describe(engine::Type<EventsOneLevelData>& type)
{
    type.Field("sceneId", &EventsOneLevelData::sceneId);
    type.Field("cameraPos", &EventsOneLevelData::cameraPos);
    type.Field("orthographic_size", &EventsOneLevelData::orthographic_size);
    type.Field("showAreas", &EventsOneLevelData::showAreas);
    type.Field("followUpPrefabName", &EventsOneLevelData::followUpPrefabName);
    type.Field("fixedTreasureDatas", &EventsOneLevelData::fixedTreasureDatas);
    type.Field("followUpEventsPosData", &EventsOneLevelData::followUpEventsPosData);
    type.Field("scaling", &EventsOneLevelData::scaling);
}

void EventsLevelData::Describe(engine::Type<EventsLevelData>& type)
{
    type.Field("allLevelDatas", &EventsLevelData::allLevelDatas);
    type.Field("nameAndILData", &EventsLevelData::nameAndILData);
}

std::string EventsLevelData::GetItemName(const std::string& id) const
{
    return ILData::NameOf(nameAndILData, id);
}

} // namespace vistoro
