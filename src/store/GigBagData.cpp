#include "store/GigBagData.h"

#include "core/TimeUtil.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

void GigBagManagerData::Describe(engine::Type<GigBagManagerData>& type)
{
    type.Field("isInit", &GigBagManagerData::isInit);
    type.Field("buy", &GigBagManagerData::buy);
    type.Field("level", &GigBagManagerData::level);
    type.Field("dateTime", &GigBagManagerData::dateTime);
    type.Field("eEndMethodPreType", &GigBagManagerData::eEndMethodPreType);
    type.Field("buyCount", &GigBagManagerData::buyCount);
    type.Field("eGifType", &GigBagManagerData::eGifType);
    type.Field("buy_099", &GigBagManagerData::buy_099);
    type.Field("lastPurchase", &GigBagManagerData::lastPurchase);
    type.Field("ordered", &GigBagManagerData::ordered);
}

void GigBagPopData::Describe(engine::Type<GigBagPopData>& type)
{
    type.Field("showPopCount", &GigBagPopData::showPopCount);
    type.Field("saveData", &GigBagPopData::saveData);
}

int GigBagPopData::GetShowPopCount() const
{
    return TimeUtil::IsToday(saveData) ? showPopCount : 0;
}

void GigBagPopData::AddShowPopCount()
{
    showPopCount = GetShowPopCount() + 1;
    saveData = engine::Calendar::Now();
    Save(true);
}

} // namespace vistoro
