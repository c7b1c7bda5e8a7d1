#include "level/InteractionItem.h"

#include "engine/types/Type.h"

namespace vistoro {

void InteractionItem::Describe(engine::Type<InteractionItem>& type)
{
    type.Base<engine::Component>();
}

} // namespace vistoro
