#include "engine/ui/RectMask.h"

#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"

namespace engine {

void RectMask::Describe(Type<RectMask>& type)
{
    type.Base<Component>();
}

void RectMask::OnEnable()
{
    DrawingOrder::MarkChanged();
}

void RectMask::OnDisable()
{
    DrawingOrder::MarkChanged();
}

} // namespace engine
