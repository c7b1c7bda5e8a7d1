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

namespace vistoro {

namespace {

constexpr float TravelSeconds = 0.8f;
constexpr float CloseUpSeconds = 0.5f;
constexpr float CloseUpSize = 6.5f; // half the visible height, world units
constexpr float ClearOfWidgets = 0.65f; // how far above the middle a thing may show, of half the height
constexpr float BelowWidgets = 0.15f; // how far below it things at the picture's side show, likewise

/// Where the camera has to stand to show the thing. It can't bring those at the picture's side into the middle,
/// and beside the upper half of the screen are widgets.
engine::Vector3 EyeOf(engine::Vector3 place, float size, const GameTouchManager& touch)
{
    const engine::Vector3 eye = touch.JudgeWhetherCameraIsOut(place, size);
    if (eye.x == place.x) {
        return eye;
    }
    place.y += BelowWidgets * size;
    return touch.JudgeWhetherCameraIsOut(place, size);
}

/// At the upper edge of the open part the thing shows higher. Closer up it still comes out from under the widgets.
float CloseUpOf(const engine::Vector3& place, const GameTouchManager& touch)
{
    const auto isHidden = [&](float size) {
        const engine::Vector3 eye = EyeOf(place, size, touch);
        return place.y - eye.y > (eye.x == place.x ? ClearOfWidgets * size : 0);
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
    const engine::Vector3 close = EyeOf(place, closeUp, touch);
    // When the window changes its shape all parts end at once, in the order in which they began here.
    const engine::Tween travel = MapLevelBase::MoveCamera(place.XY(), camera->Size(), TravelSeconds)
                                     .SetEase(curves->cameraMoveToItemAnimationCurve);
    // One curve for both halves of the close-up, or the picture's edge would show on the way.
    engine::Sequence()
        .Then(travel)
        .Then(engine::MoveWorld(camera->GetTransform(), close, CloseUpSeconds)
                  .SetEase(curves->cameraScaleToItemAnimationCurve))
        .With(engine::ZoomTo(camera, closeUp, CloseUpSeconds).SetEase(curves->cameraScaleToItemAnimationCurve))
        .OnComplete([camera, place, closeUp] {
            camera->GetTransform().SetPosition(EyeOf(place, closeUp, *GameTouchManager::Instance()));
        });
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
