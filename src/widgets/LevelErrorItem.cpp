#include "widgets/LevelErrorItem.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"

namespace vistoro {

void LevelErrorItem::Describe(engine::Type<LevelErrorItem>& type)
{
    type.Base<Component>();
    type.Field("_icon", &LevelErrorItem::_icon);
    type.Field("_iconImage", &LevelErrorItem::_iconImage);
    type.Field("time", &LevelErrorItem::time);
    type.Field("color", &LevelErrorItem::color);
    type.Field("startScale", &LevelErrorItem::startScale);
}

void LevelErrorItem::Show(engine::Vector2 pos)
{
    GetObject().MoveToBack();
    engine::RectTransform::Of(&GetObject())->SetAnchoredPosition(pos);
    engine::KillTweens(_iconImage);
    engine::KillTweens(_icon);
    _iconImage->SetColor(color);
    _icon->GetTransform().SetLocalScale(startScale);
    engine::FadeTo(_iconImage, 1, time).SetLoops(2, engine::Loop::BackAndForth);
    const engine::Ref<engine::Object> object(&GetObject());
    engine::ScaleTo(_icon, 1, time).SetLoops(2, engine::Loop::BackAndForth).OnComplete([object] {
        engine::Destroy(object);
    });
}

} // namespace vistoro
