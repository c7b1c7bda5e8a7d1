#include "widgets/ChangeImageWidth.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

void ChangeImageWidth::Describe(engine::Type<ChangeImageWidth>& type)
{
    type.Base<Component>();
    type.Field("textRect", &ChangeImageWidth::textRect);
    type.Field("imageOffsetHeight", &ChangeImageWidth::imageOffsetHeight);
    type.Field("offsetTop", &ChangeImageWidth::offsetTop);
}

void ChangeImageWidth::Change()
{
    if (GetObject().IsActiveInTree()) {
        EngineExtensions::StartDelayed(*this, 1, { this, &ChangeImageWidth::Fit });
    }
}

void ChangeImageWidth::Fit()
{
    engine::RectTransform::Of(&GetObject())->SetHeight(textRect->Size().y + imageOffsetHeight);
    textRect->SetAnchoredPosition({ textRect->AnchoredPosition().x, offsetTop });
}

} // namespace vistoro
