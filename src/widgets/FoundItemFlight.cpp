#include "widgets/FoundItemFlight.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/Fitters.h"
#include "engine/ui/Image.h"
#include "widgets/CurveUtil.h"

namespace vistoro {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float PopUpTime = 0.25f, FlightTime = 0.618f; // seconds

} // namespace

void FoundItemFlight::Describe(engine::Type<FoundItemFlight>& type)
{
    type.Base<Component>();
    type.Field("_image", &FoundItemFlight::_image);
    type.Field("_aspectRatioFitter", &FoundItemFlight::_aspectRatioFitter);
    type.Field("_left", &FoundItemFlight::_left);
    type.Field("_right", &FoundItemFlight::_right);
    type.Field("_tailing", &FoundItemFlight::_tailing);
    type.Field("effect", &FoundItemFlight::effect);
    type.Field("startScale", &FoundItemFlight::startScale);
}

void FoundItemFlight::PopUp(const engine::Ref<engine::Sprite>& sprite, Vector2 startPos, const Vector3& fromScale,
    const Vector3& toScale, engine::Action onEnd)
{
    engine::KillTweens(GetTransform());
    EngineExtensions::UpdateActive(effect, false);
    EngineExtensions::UpdateActive(_image, true);
    _image->SetSprite(sprite);
    _aspectRatioFitter->SetRatio(EngineExtensions::GetAspectRatio(sprite));
    GetTransform().SetPosition({ startPos, 0 });
    GetTransform().SetLocalScale(fromScale);
    engine::ScaleTo(GetTransform(), toScale, PopUpTime).OnComplete(std::move(onEnd));
}

engine::Tween FoundItemFlight::Fly(Vector2 endPos, engine::Action onEnd)
{
    engine::KillTweens(GetTransform());
    EngineExtensions::UpdateActive(_tailing, true);
    const Vector3 start = GetTransform().Position();
    return engine::MoveWorldPath(GetTransform(),
        CurveUtil::GetBezierPoints({ start, GetCenterPoint(start.XY(), endPos), endPos }), FlightTime,
        engine::PathKind::Straight)
        .SetEase(engine::Ease::InSine)
        .OnComplete(std::move(onEnd));
}

Vector2 FoundItemFlight::GetCenterPoint(Vector2 startPos, Vector2 endPos) const
{
    return (startPos.x <= endPos.x ? _right : _left)->GetTransform().Position().XY();
}

} // namespace vistoro
