#include "home/favorites/TouchScaleController.h"

#include "core/MyRect.h"
#include "core/ViewMgr.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "home/favorites/FavoritesFolderModel.h"

#include <algorithm>

namespace vistoro {

using engine::Vector2;
using engine::Vector3;

namespace {

MyRect WorldRect(const engine::RectTransform& rect)
{
    const auto corners = rect.WorldCorners();
    return MyRect::FromLeftBottomRightTop(corners[0].XY(), corners[2].XY());
}

/// By how much a side has to move so that it covers the area, or stays inside when it is shorter.
float Correction(float low, float high, float areaLow, float areaHigh)
{
    const bool isLonger = high - low > areaHigh - areaLow;
    if (isLonger ? low > areaLow : low < areaLow) {
        return areaLow - low;
    }
    if (isLonger ? high < areaHigh : high > areaHigh) {
        return areaHigh - high;
    }
    return 0;
}

} // namespace

void TouchScaleController::Describe(engine::Type<TouchScaleController>& type)
{
    type.Base<Component>();
    type.Field("defMinScale", &TouchScaleController::defMinScale);
    type.Field("moveMinimumDistance", &TouchScaleController::moveMinimumDistance);
}

void TouchScaleController::StartTouchScale(const engine::Ref<engine::RectTransform>& picture)
{
    rectMap = picture;
    moveMinimumDistanceResult = moveMinimumDistance * engine::Screen::PixelsPerCentimetre();
    minScale =
        std::max(defMinScale, engine::RectTransform::Of(&GetObject())->Size().x / std::max(picture->Size().x, 1.0f));
    maxScale = std::max(minScale, FavoritesFolderModel::Instance().GetTouchScaleMaxValue());
    IsScaleActive = true;
}

void TouchScaleController::OnPointerDown(const engine::PointerEvent& event)
{
    fingers.try_emplace(event.pointer, Finger { event.position, {} });
}

void TouchScaleController::OnPointerMove(const engine::PointerEvent& event)
{
    const auto finger = fingers.find(event.pointer);
    if (finger == fingers.end()) {
        return;
    }
    // Counted from where it last moved: a slow finger takes the picture along too.
    const Vector2 movement = event.position - finger->second.pos;
    if (movement.Length() >= moveMinimumDistanceResult) {
        finger->second.pos = event.position;
        finger->second.delta += movement;
    }
}

void TouchScaleController::OnUpdate()
{
    if (!IsScaleActive) {
        return;
    }
    if (fingers.size() == 1) {
        Pan(ToWorld(fingers.begin()->second.delta));
    } else if (fingers.size() == 2) {
        Zoom(fingers.begin()->second, std::next(fingers.begin())->second);
    }
    for (auto& [id, finger] : fingers) {
        finger.delta = {};
    }
}

Vector3 TouchScaleController::ToWorld(Vector2 movement)
{
    const engine::Camera& camera = *ViewMgr::ViewCamera();
    return camera.ScreenToWorld(movement) - camera.ScreenToWorld({});
}

void TouchScaleController::Pan(Vector3 way)
{
    const MyRect area = WorldRect(*engine::RectTransform::Of(&GetObject()));
    MyRect picture = WorldRect(*rectMap);
    picture.MoveTo(picture.Center() + way.XY());
    way.x += Correction(picture.left, picture.right, area.left, area.right);
    way.y += Correction(picture.bottom, picture.top, area.bottom, area.top);
    rectMap->SetPosition(rectMap->Position() + Vector3 { way.x, way.y, 0 });
}

/// What lies between the fingers stays there.
void TouchScaleController::Zoom(const Finger& one, const Finger& two)
{
    const float before = (one.pos - one.delta - two.pos + two.delta).Length();
    const float now = (one.pos - two.pos).Length();
    if (before <= 0 || now == before) {
        return;
    }
    const Vector2 middleBefore = (one.pos - one.delta + two.pos - two.delta) / 2;
    const Vector2 held = rectMap->ScreenToLocal(middleBefore);
    const float scale = std::max(minScale, std::min(rectMap->LocalScale().x * now / before, maxScale));
    rectMap->SetLocalScale({ scale, scale, scale });
    const Vector3 middle = ViewMgr::ViewCamera()->ScreenToWorld((one.pos + two.pos) / 2);
    Pan(middle - rectMap->ToWorld(held));
}

} // namespace vistoro
