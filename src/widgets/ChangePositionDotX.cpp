#include "widgets/ChangePositionDotX.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/CenterRow.h"

namespace vistoro {

void ChangePositionDotX::Describe(engine::Type<ChangePositionDotX>& type)
{
    type.Base<Component>();
    type.Field("rectTransforms", &ChangePositionDotX::rectTransforms);
    type.Field("spaces", &ChangePositionDotX::spaces);
}

void ChangePositionDotX::ChangePosition()
{
    if (GetObject().IsActiveInTree()) {
        EngineExtensions::StartDelayed(*this, 1, { this, &ChangePositionDotX::Change });
    }
}

void ChangePositionDotX::Change()
{
    CenterRow(rectTransforms, spaces);
}

} // namespace vistoro
