#include "widgets/PropsTrailWidget.h"

#include "engine/render/ParticleEmitter.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void PropsTrailWidget::Describe(engine::Type<PropsTrailWidget>& type)
{
    type.Base<Component>();
    type.Field("icon", &PropsTrailWidget::icon);
    type.Field("psTime", &PropsTrailWidget::psTime);
}

void PropsTrailWidget::SetIcon(const engine::Ref<engine::Sprite>& iconSprite, engine::Vector2 size, float duration)
{
    icon->SetEnabled(true);
    icon->SetOverrideSprite(iconSprite);
    engine::RectTransform::Of(&GetObject())->SetSizeDelta(size);
    psTime->lifetimeFactor = duration;
}

void PropsTrailWidget::HideIcon()
{
    icon->SetEnabled(false);
    psTime->Stop();
}

} // namespace vistoro
