#include "widgets/TipShaderController.h"

#include "engine/render/Camera.h"
#include "engine/render/Look.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"

namespace GamePlay {

using engine::RectTransform;
using engine::Ref;
using engine::Vector2;
using engine::Vector3;

namespace {

/// Where the middle of an object shows in the interface, be it a widget or a thing in the picture.
Vector3 PlaceInInterface(const Ref<engine::Object>& object)
{
    if (const Ref<RectTransform> widget = RectTransform::Of(object)) {
        const Vector2 middle = widget->GetRect().Center();
        return widget->ToWorld({ middle.x, middle.y, 0 });
    }
    const Vector2 pixel = engine::Camera::Main()->WorldToScreen(object->GetTransform().Position());
    return engine::Camera::Interface()->ScreenToWorld(pixel);
}

} // namespace

void TipShaderController::Describe(engine::Type<TipShaderController>& type)
{
    type.Base<engine::Component>();
    type.Field("_img", &TipShaderController::_img);
    type.Field("_highLight", &TipShaderController::_highLight);
    type.Field("_noviceGuidanceHighLight", &TipShaderController::_noviceGuidanceHighLight);
    type.Field("_shrinkNum", &TipShaderController::_shrinkNum);
    type.Field("closingInSeconds", &TipShaderController::closingInSeconds);
    type.Operation("OnTap", &TipShaderController::OnTap);
}

void TipShaderController::OnCreate()
{
    hole = engine::Look::Create("Spotlight");
    hole->countsInWorldUnits = false;
    _img->SetLook(hole);
    CloseTip();
}

void TipShaderController::ShowNoviceGuidanceHighLight(
    Ref<engine::Object> tip, engine::Action tapped, engine::Action arrived)
{
    const RectTransform& dark = _img->GetRectTransform();
    begin = _img->IsEnabled() ? light : Vector3 { 0, 0, dark.Size().Length() / 2 };
    CloseTip();
    target = std::move(tip);
    onTap = std::move(tapped);
    arrival = 0;
    UpdateTipShow();
    _img->SetEnabled(true);
    _highLight->GetObject().SetActive(true);
    closingIn =
        engine::Animate([this] { return arrival; }, [this](float value) { arrival = value; }, 1, closingInSeconds)
            .SetTarget(this)
            .OnComplete({ this, [this, arrived = std::move(arrived)] {
                             _noviceGuidanceHighLight->SetInteractable(true);
                             arrived();
                         } });
}

void TipShaderController::CloseTip()
{
    closingIn.Kill();
    target = {};
    onTap = {};
    _noviceGuidanceHighLight->SetInteractable(false);
    _highLight->GetObject().SetActive(false);
    _img->SetEnabled(false);
}

void TipShaderController::OnLateUpdate()
{
    if (target) {
        UpdateTipShow();
    }
}

void TipShaderController::UpdateTipShow()
{
    _highLight->SetPosition(PlaceInInterface(target));
    const RectTransform& dark = _img->GetRectTransform();
    const Vector3 goal = dark.ToLocal(_highLight->Position());
    const float radius = _highLight->Size().x / 2 + static_cast<float>(_shrinkNum);
    light = begin + (Vector3 { goal.x, goal.y, radius } - begin) * arrival;
    hole->SetVector("_Center", { light.x, light.y, 0, 0 });
    hole->SetFloat("_Slider", light.z);
}

void TipShaderController::OnTap()
{
    const engine::Action tapped = std::exchange(onTap, {});
    tapped();
    if (!onTap) { // else the light is moving on to the next target
        target = {}; // which may fly away while the lesson fades
        _noviceGuidanceHighLight->SetInteractable(false);
    }
}

} // namespace GamePlay
