#include "widgets/SetCenter.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/CenterRow.h"

namespace vistoro {

void SetCenter::Describe(engine::Type<SetCenter>& type)
{
    type.Base<Component>();
    type.Field("space", &SetCenter::space);
    type.Field("rectTransforms", &SetCenter::rectTransforms);
}

void SetCenter::ShowUI()
{
    EngineExtensions::StartDelayed(*this, 2, { this, &SetCenter::Show });
}

void SetCenter::Show()
{
    CenterRow(rectTransforms, { space });
}

} // namespace vistoro
