#include "data/BonusItem.h"

#include "engine/types/Type.h"

namespace vistoro {

void BonusItem::Describe(engine::Type<BonusItem>& type)
{
    type.Field("id", &BonusItem::id);
    type.Field("num", &BonusItem::num);
}

} // namespace vistoro
