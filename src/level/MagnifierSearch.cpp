#include "level/MagnifierSearch.h"

#include "engine/anim/Tween.h"
#include "engine/render/Camera.h"
#include "level/GameTouchManager.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/MapLevelBase.h"
#include "level/UseMagnifier.h"
#include "services/Analytics.h"
#include "widgets/AnimationCurvePreinstall.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

namespace {

constexpr float TravelSeconds = 0.8f;
constexpr float CloseUpSeconds = 0.5f;
constexpr float CloseUpSize = 6.5f; // half the visible height, world units
constexpr float ClearOfWidgets = 0.65f; // how far from the middle a thing may show, of half the height

/// At the edge of the open part the camera can't bring the thing into the middle of the
/// screen. Closer up it still comes out from under the widgets.
float CloseUpOf(const engine::Vector3& place, const GameTouchManager& touch)
{
    const auto isHidden = [&](float size) {
        return std::abs(place.y - touch.JudgeWhetherCameraIsOut(place, size).y) > ClearOfWidgets * size;
    };
    float size = CloseUpSize;
    while (size > touch.minScale && isHidden(size)) {
        size -= 0.5f;
    }
    return std::max(size, touch.minScale);
}

void FlyTo(engine::Vector3 place)
{
    const engine::Ref<engine::Camera> camera = engine::Camera::Main();
    const auto curves = AnimationCurvePreinstall::Instance();
    const GameTouchManager& touch = *GameTouchManager::Instance();
    place.z = camera->GetTransform().Position().z;
    const float closeUp = CloseUpOf(place, touch);
    const engine::Vector3 close = touch.JudgeWhetherCameraIsOut(place, closeUp);
    // One curve for both halves of the close-up, or the picture's edge would show on the way.
    engine::Sequence()
        .Then(MapLevelBase::MoveCamera(place.XY(), camera->Size(), TravelSeconds)
                  .SetEase(curves->cameraMoveToItemAnimationCurve))
        .Then(engine::MoveWorld(camera->GetTransform(), close, CloseUpSeconds)
                  .SetEase(curves->cameraScaleToItemAnimationCurve))
        .With(engine::ZoomTo(camera, closeUp, CloseUpSeconds).SetEase(curves->cameraScaleToItemAnimationCurve));
}

} // namespace

bool ShowWithMagnifier(const MapLevelBase& level, const engine::Ref<engine::Object>& target)
{
    if (!target) {
        return false;
    }
    ++LevelStatisticsData::Current().useHintNum;
    Analytics::LevelHintSuccess(level.Place());

    LevelManager::Instance()->UseMagnifier()->Search(target, TravelSeconds);
    FlyTo(target->GetTransform().Position());
    return true;
}

} // namespace vistoro
