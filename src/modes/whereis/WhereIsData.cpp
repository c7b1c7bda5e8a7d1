#include "modes/whereis/WhereIsData.h"

#include "engine/types/Type.h"

namespace vistoro {

void WhereIsBaseData::People::Describe(engine::Type<People>& type)
{
    type.Field("peopleName", &People::peopleName);
    type.Field("treasure", &People::treasure);
    type.Field("thumbnail", &People::thumbnail);
    type.Field("isRight", &People::isRight);
}

void WhereIsBaseData::Describe(engine::Type<WhereIsBaseData>& type)
{
    type.Field("peoples", &WhereIsBaseData::peoples);
    type.Field("ILDatas", &WhereIsBaseData::ILDatas);
}

void WhereIsLevelData::UnlockArea::Describe(engine::Type<UnlockArea>& type)
{
    type.Field("area", &UnlockArea::area);
    type.Field("pos", &UnlockArea::pos);
}

void WhereIsLevelData::Point::Describe(engine::Type<Point>& type)
{
    type.Field("position", &Point::position);
    type.Field("rotate", &Point::rotate);
    type.Field("layer", &Point::layer);
}

void WhereIsLevelData::Describe(engine::Type<WhereIsLevelData>& type)
{
    type.Field("unlockArea", &WhereIsLevelData::unlockArea);
    type.Field("cameraSiz", &WhereIsLevelData::cameraSiz);
    type.Field("peoplePointOnWhatAnimation", &WhereIsLevelData::peoplePointOnWhatAnimation);
    type.Field("peoplePoint", &WhereIsLevelData::peoplePoint);
}

} // namespace vistoro
