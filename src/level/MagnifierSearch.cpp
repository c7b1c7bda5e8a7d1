#include "level/MagnifierSearch.h"

#include "core/MusicManager.h"
#include "engine/anim/Tween.h"
#include "engine/render/Camera.h"
#include "level/GameTouchManager.h"
#include "level/InteractionItem.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/LevelViewBase.h"
#include "level/MapLevelBase.h"
#include "level/UseMagnifier.h"
#include "widgets/AnimationCurvePreinstall.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr float TravelSeconds = 0.8f;
constexpr float CloseUpSeconds = 0.5f;
constexpr float CloseUpSize = 6.5f; // half the visible height, world units

} // namespace

bool ShowWithMagnifier(const MapLevelBase& level, const engine::Ref<engine::Object>& target)
{
    if (!target) {
        return false;
    }
    ++LevelStatisticsData::Current().useHintNum;
    Analytics::LevelHintSuccess(level.Place());

    const GameTouchManager& touch = *GameTouchManager::Instance();
    const engine::Ref<engine::Camera> camera = engine::Camera::Main();
    const engine::Ref<UseMagnifier> circle = LevelManager::Instance()->UseMagnifier();
    engine::Vector3 place = target->GetTransform().Position();
    place.z = camera->GetTransform().Position().z;
    const float closeUp = std::max(CloseUpSize, touch.minScale);

    if (const auto view = level.View()) {
        view->SetDisableADButton(false);
    }
    if (const auto item = target->FindComponent<InteractionItem>()) {
        item->SetClickedAction({ circle.Get(), &UseMagnifier::ResetPos });
    }
    engine::MoveWorld(camera->GetTransform(), touch.JudgeWhetherCameraIsOut(place, camera->Size()), TravelSeconds)
        .SetEase(AnimationCurvePreinstall::Instance()->cameraMoveToItemAnimationCurve)
        .OnComplete(
            { circle.Get(), [=] {
                 if (!target) {
                     circle->ResetPos(); // found on the way there
                     return;
                 }
                 const engine::Vector3 close = GameTouchManager::Instance()->JudgeWhetherCameraIsOut(place, closeUp);
                 engine::Animate(camera, &engine::Camera::Size, &engine::Camera::SetSize, closeUp, CloseUpSeconds)
                     .SetEase(AnimationCurvePreinstall::Instance()->cameraScaleToItemAnimationCurve);
                 engine::MoveWorld(camera->GetTransform(), close, CloseUpSeconds);
                 circle->ShowCircle(target);
                 MusicManager::Instance()->PlayEffectMusic(ESoundType::Hint);
             } });
    return true;
}

} // namespace vistoro
