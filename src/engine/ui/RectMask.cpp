#include "engine/ui/RectMask.h"

#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"

namespace engine {

void RectMask::Describe(Type<RectMask>& type)
{
    type.Base<Component>();
    type.Field("softEdges", &RectMask::softEdges);
}

void RectMask::SetSoftEdges(const Vector4& widths)
{
    if (softEdges != widths) {
        softEdges = widths;
        DrawingOrder::MarkMoved();
    }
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
