#include "level/GameTouchManager.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameQuality.h"
#include "data/QualityConfig.h"
#include "engine/app/Clock.h"
#include "engine/input/Touches.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/LevelViewBase.h"
#include "services/FirebaseUtil.h"
#include "widgets/LevelErrorItem.h"

#include <algorithm>

namespace vistoro {

using engine::Screen;
using engine::Touches;
using engine::TouchPhase;
using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float MissTime = 0.35f; // seconds: a longer press on nothing is no miss
constexpr float BottomSpace = 6; // world units under the picture, for the widgets at the bottom
constexpr float SphereRadius = 0.5f; // of a fingertip, world units
constexpr float MoveCentimetres = 0.05f;

struct ZoomLesson {
    bool isScale = false, isTouchScale = false;
};

/// Both edges win over what the middle wants; the upper and right ones over the others.
float Keep(float middle, float half, float low, float high)
{
    return std::min(std::max(middle, low + half), high - half);
}

} // namespace

void GameTouchManager::Describe(engine::Type<GameTouchManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("mainCamera", &GameTouchManager::mainCamera);
    type.Field("scaleSensitivity", &GameTouchManager::scaleSensitivity);
    type.Field("bottomCloud", &GameTouchManager::bottomCloud);
    type.Field("clickedMiss", &GameTouchManager::clickedMiss);
}

bool& GameTouchManager::IsScaleOPRaiseEvent()
{
    return engine::PerRun<ZoomLesson>().isScale;
}

bool& GameTouchManager::IsTouchScaleOPRaiseEvent()
{
    return engine::PerRun<ZoomLesson>().isTouchScale;
}

void GameTouchManager::StartTouch(Vector2 leftBottom, Vector2 topRight)
{
    moveMinimumDistance = MoveCentimetres * Screen::PixelsPerCentimetre();
    isTouch = true;
    SetArea(leftBottom, topRight);
}

void GameTouchManager::SetArea(Vector2 leftBottom, Vector2 topRight)
{
    area = { leftBottom.x, leftBottom.y - BottomSpace, topRight.x - leftBottom.x,
        topRight.y - leftBottom.y + BottomSpace };
    if (!bottomCloudInstance && bottomCloud) {
        bottomCloudInstance = engine::Instantiate(bottomCloud, engine::Ref<engine::Object>(&GetObject()));
    }
    if (bottomCloudInstance) {
        bottomCloudInstance->GetTransform().SetPosition({ area.x, area.y, 0 });
    }
}

float GameTouchManager::GetMaxScale() const
{
    const auto config = GameConfig::GetConfig<QualityConfig>();
    return GameQuality::Quality() == EGameQuality::LOW ? config->low_view_max : config->normal_view_max;
}

Vector3 GameTouchManager::JudgeWhetherCameraIsOut(const Vector3& target, float size) const
{
    const float halfWidth = size * Screen::Size().x / Screen::Size().y;
    return { Keep(target.x, halfWidth, area.x, area.Right()), Keep(target.y, size, area.y, area.Top()), target.z };
}

void GameTouchManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    Screen::Resized().Add({ this, &GameTouchManager::KeepInside });
}

void GameTouchManager::KeepInside()
{
    if (area.width > 0) { // there is a picture
        engine::Transform& eye = mainCamera->GetTransform();
        eye.SetPosition(JudgeWhetherCameraIsOut(eye.Position(), mainCamera->Size()));
    }
}

void GameTouchManager::OnUpdate()
{
    if (!isTouch) {
        return;
    }
    const std::vector<engine::Touch>& touches = Touches::All();
    if (!touches.empty() && touches.front().isNew) {
        OnTouchBegan();
    }
    // The next pinch may begin in the frame after the last one.
    if (touches.size() != 2 || touches.front().isOverInterface || touches[0].isNew || touches[1].isNew) {
        wasPinch = false;
    }
    if (touches.empty()) {
        isDowUI = isMove = false;
    } else if (touches.size() == 1) {
        FollowOneFinger(touches.front());
    } else if (touches.size() == 2 && !touches.front().isOverInterface) {
        Pinch(touches[0], touches[1]);
    } else {
        return; // more fingers, or one of them on a widget
    }
    HitTest();
}

void GameTouchManager::OnTouchBegan() const
{
    EventMgr::Instance().Raise(ResetLevelBottomItemTip());
    EventMgr::Instance().Raise(ResetSuccessLabelEvent());
    EventMgr::Instance().Raise(NewRadarPropTouchEvent());
    RaiseTouchScale();
}

void GameTouchManager::RaiseTouchScale() const
{
    if (IsScaleOPRaiseEvent() && IsTouchScaleOPRaiseEvent()) {
        EventMgr::Instance().Raise(EventTouchScale());
    }
}

void GameTouchManager::FollowOneFinger(const engine::Touch& touch)
{
    if (touch.isNew) {
        isMove = false;
        isDowUI = touch.isOverInterface;
        time = 0;
    }
    if (isDowUI || touch.isOverInterface) {
        isDowUI = true;
        return;
    }
    time += engine::Clock::Step();
    RaiseTouchScale();
    if (touch.movement != Vector2()) {
        Pan(touch);
    }
    if (touch.phase == TouchPhase::Ended && !touch.isNew && time < MissTime && !isMove && !HaveUIMask) {
        JudgeIsClicked(touch.position);
    }
}

void GameTouchManager::Pan(const engine::Touch& touch)
{
    if (Analytics::IS_FIRST_DRAG()) {
        Analytics::FirstDrag(LevelManager::Instance()->CurrentPlace(), LevelStatisticsData::Current().mapTime);
    }
    if (touch.movement.Length() > moveMinimumDistance) {
        isMove = true;
    }
    const Vector2 moved = touch.movement * (2 * mainCamera->Size() / Screen::Size().y);
    const Vector3 place = mainCamera->GetTransform().Position();
    mainCamera->GetTransform().SetPosition(
        JudgeWhetherCameraIsOut({ place.x - moved.x, place.y - moved.y, place.z }, mainCamera->Size()));
}

void GameTouchManager::Pinch(const engine::Touch& one, const engine::Touch& two)
{
    const std::pair fingers { one.finger, two.finger };
    if (wasPinch && fingers == pinchFingers) {
        if (Analytics::IS_FIRST_ZOOM()) {
            Analytics::FirstZoom(LevelManager::Instance()->CurrentPlace(), LevelStatisticsData::Current().mapTime);
        }
        if (IsScaleOPRaiseEvent()) {
            EventMgr::Instance().Raise(EventTouchScale());
        }
        const float apart = (one.position - two.position).Length() - (lateOne - lateTwo).Length(); // pixels
        Zoom(apart * scaleSensitivity / 1000, (one.position + two.position) / 2);
    }
    lateOne = one.position;
    lateTwo = two.position;
    pinchFingers = fingers;
    wasPinch = true;
    isMove = true;
}

/// At the edges of the picture the view slides along them, so that nothing beyond ever shows.
void GameTouchManager::Zoom(float change, Vector2 middle)
{
    const float widest =
        std::min({ GetMaxScale(), area.height / 2, area.width / 2 * Screen::Size().y / Screen::Size().x });
    const float old = mainCamera->Size();
    const float size = std::clamp(old - change, std::min(minScale, old), std::max(widest, old));
    ZoomAbout(middle, size);
    engine::Transform& eye = mainCamera->GetTransform();
    eye.SetPosition(JudgeWhetherCameraIsOut(eye.Position(), size));
}

/// The point of the picture under this pixel stays there.
void GameTouchManager::ZoomAbout(Vector2 pixel, float size)
{
    const Vector3 before = mainCamera->ScreenToWorld(pixel);
    mainCamera->SetSize(size);
    const Vector3 after = mainCamera->ScreenToWorld(pixel);
    const Vector3 place = mainCamera->GetTransform().Position();
    mainCamera->GetTransform().SetPosition({ place.x + before.x - after.x, place.y + before.y - after.y, place.z });
}

engine::Ref<engine::Collider> GameTouchManager::Cast(Vector2 pixel) const
{
    return engine::Physics::CastSphere(*mainCamera, pixel, SphereRadius);
}

void GameTouchManager::JudgeIsClicked(Vector2 pixel)
{
    try {
        const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
        if (Cast(pixel) || !shell || !shell->LevelViewBase()) {
            return;
        }
        LevelManager::Instance()->ClickTreasureError();
        const engine::Ref<engine::RectTransform> screen = shell->LevelViewBase()->rectTransform();
        const auto mark = engine::Instantiate(clickedMiss, engine::Ref<engine::Object>(&screen->GetObject()));
        mark->GetComponent<LevelErrorItem>()->Show(screen->ScreenToLocal(pixel));
        MusicManager::Instance()->PlayEffectMusic(ESoundType::audio_click_error);
        EventMgr::Instance().Raise(ContinuousTaskClickError());
        EventMgr::Instance().Raise(ComboEventFindItemFail());
    } catch (...) {
        FirebaseUtil::LogException(std::current_exception(), "点击判断出错");
    }
}

void GameTouchManager::HitTest()
{
    if (HaveUIMask || isMove || isDowUI || !isTouch || !Touches::PointerWasReleased()) {
        return;
    }
    const engine::Ref<engine::Collider> hit = Cast(Touches::PointerPosition());
    if (hit && hit->GetObject().Tag() != "CloudMask") {
        OnClickCollider(hit);
    }
}

} // namespace vistoro
