#include "level/GameTouchManager.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/GameConfig.h"
#include "data/GameQuality.h"
#include "data/QualityConfig.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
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
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"
#include "widgets/LevelErrorItem.h"

#include <algorithm>
#include <cmath>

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

engine::AssetLoad GameTouchManager::LoadBottomCloud() const
{
    return engine::Assets::Load<engine::Template>(bottomCloud->Name());
}

void GameTouchManager::StartTouch(Vector2 leftBottom, Vector2 topRight)
{
    moveMinimumDistance = MoveCentimetres * Screen::PixelsPerCentimetre();
    isTouch = true;
    SetArea(leftBottom, topRight);
}

void GameTouchManager::SetArea(Vector2 leftBottom, Vector2 topRight, float flight)
{
    const engine::Rect before = area;
    area = { leftBottom.x, leftBottom.y - BottomSpace, topRight.x - leftBottom.x,
        topRight.y - leftBottom.y + BottomSpace };
    if (!bottomCloudInstance && bottomCloud) {
        bottomCloudInstance = engine::Instantiate(bottomCloud, engine::Ref<engine::Object>(&GetObject()));
    }
    if (bottomCloudInstance && area != before) { // else it is there, or on its way
        engine::KillTweens(bottomCloudInstance);
        engine::MoveWorld(bottomCloudInstance, { area.x, area.y, 0 }, flight);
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

float GameTouchManager::WidestView() const
{
    return std::min(area.height / 2, area.width / 2 * Screen::Size().y / Screen::Size().x);
}

/// The window has another shape. Its old shape set the goal of a running flight, so that ends at once, and what waits
/// for its end goes on.
void GameTouchManager::KeepInside()
{
    if (area.width > 0) { // there is a picture
        engine::Transform& eye = mainCamera->GetTransform();
        engine::CompleteTweens(mainCamera);
        engine::CompleteTweens(eye);
        engine::CompleteTweens(bottomCloudInstance);
        mainCamera->SetSize(std::min(mainCamera->Size(), WidestView()));
        eye.SetPosition(JudgeWhetherCameraIsOut(eye.Position(), mainCamera->Size()));
    }
}

void GameTouchManager::OnUpdate()
{
    if (std::exchange(screen, Screen::Size()) != Screen::Size()) {
        KeepInside();
    }
    FollowFingers(); // also those that go down while touches do nothing
    if (!isTouch) {
        pair = Pair::None;
        return;
    }
    if (std::ranges::any_of(fingers, [](const Finger& finger) { return finger.touch.isNew; })) {
        OnTouchBegan();
    }
    MoveView();
    JudgeTaps();
}

void GameTouchManager::FollowFingers()
{
    const std::vector<Finger> before = std::exchange(fingers, {});
    for (const engine::Touch& touch : Touches::All()) {
        const auto known =
            std::ranges::find(before, touch.finger, [](const Finger& finger) { return finger.touch.finger; });
        Finger finger;
        if (!touch.isNew && known != before.end()) {
            finger = *known;
        } else {
            finger.isOnWidget = touch.isOverInterface;
            // The wheel never taps, nor does a finger that came too early or ends the lesson about zooming.
            finger.isMove = touch.isFromWheel || touch.isLate || IsScaleOPRaiseEvent();
        }
        finger.touch = touch;
        finger.time += engine::Clock::Step();
        finger.isMove |= touch.movement.Length() > moveMinimumDistance && touch.HasLeft();
        fingers.push_back(finger);
    }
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
    // A second tap on what has just closed is none on the picture.
    const bool isMeant = std::ranges::any_of(fingers, [](const Finger& finger) { return !finger.touch.isLate; });
    if (isMeant && IsScaleOPRaiseEvent() && IsTouchScaleOPRaiseEvent()) {
        EventMgr::Instance().Raise(EventTouchScale());
    }
}

void GameTouchManager::MoveView()
{
    std::vector<Finger*> onPicture;
    for (Finger& finger : fingers) {
        if (!finger.isOnWidget) {
            onPicture.push_back(&finger);
        }
    }
    for (Finger* finger : onPicture) {
        finger->hadCompany |= onPicture.size() > 1;
        finger->isMove |= onPicture.size() > 2;
    }
    if (onPicture.size() == 2 && !onPicture[0]->touch.isOverInterface) {
        Pinch(*onPicture[0], *onPicture[1]);
        return;
    }
    pair = Pair::None;
    if (onPicture.size() == 1) {
        Pan(*onPicture[0]);
    }
}

void GameTouchManager::Pan(Finger& finger)
{
    if (finger.touch.isOverInterface) {
        finger.isOnWidget = true;
        return;
    }
    RaiseTouchScale();
    if (finger.touch.movement == Vector2()) {
        return;
    }
    if (Analytics::IS_FIRST_DRAG()) {
        Analytics::FirstDrag(LevelManager::Instance()->CurrentPlace(), LevelStatisticsData::Current().mapTime);
    }
    const Vector2 moved = finger.touch.movement * (2 * mainCamera->Size() / Screen::Size().y);
    const Vector3 place = mainCamera->GetTransform().Position();
    mainCamera->GetTransform().SetPosition(
        JudgeWhetherCameraIsOut({ place.x - moved.x, place.y - moved.y, place.z }, mainCamera->Size()));
}

void GameTouchManager::Pinch(Finger& one, Finger& two)
{
    const float distance = (one.touch.position - two.touch.position).Length();
    float late = std::exchange(lateDistance, distance);
    // The next pair may come in the frame after the last one.
    if (pair == Pair::None || one.touch.isNew || two.touch.isNew) {
        pair = one.touch.isFromWheel ? Pair::Pinching : Pair::Resting;
        restDistance = distance;
        return;
    }
    if (pair == Pair::Resting) {
        const float slack = engine::Touch::Roll(), change = distance - restDistance;
        if (std::abs(change) <= slack) {
            return;
        }
        pair = Pair::Pinching;
        one.isMove = two.isMove = true;
        late = restDistance + std::copysign(slack, change); // the rest counts: a quick pinch may have no other frame
    }
    if (Analytics::IS_FIRST_ZOOM()) {
        Analytics::FirstZoom(LevelManager::Instance()->CurrentPlace(), LevelStatisticsData::Current().mapTime);
    }
    if (IsScaleOPRaiseEvent()) {
        EventMgr::Instance().Raise(EventTouchScale());
    }
    Zoom((distance - late) * scaleSensitivity / 1000, (one.touch.position + two.touch.position) / 2);
}

/// At the edges of the picture the view slides along them, so that nothing beyond ever shows.
void GameTouchManager::Zoom(float change, Vector2 middle)
{
    const float widest = std::min(GetMaxScale(), WidestView());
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

void GameTouchManager::JudgeTaps()
{
    engine::Ref<engine::Collider> last;
    for (const Finger& finger : fingers) {
        const engine::Touch& touch = finger.touch;
        const bool isShort = finger.time < MissTime;
        if (!isTouch || HaveUIMask) { // perhaps since the last find
            return;
        }
        if (touch.phase != TouchPhase::Ended || touch.isOverInterface || finger.isOnWidget || finger.isMove
            || touch.isOutdated || (finger.hadCompany && !isShort)) {
            continue;
        }
        const engine::Ref<engine::Collider> hit = Cast(touch.position);
        if (!hit) {
            // A slow drag misses nothing. And what the first of two taps has found is gone by now.
            if (isShort && !touch.isNew && !touch.HasLeft() && !touch.isSecondTap) {
                JudgeIsClicked(touch.position);
            }
        } else if (hit != last && hit->GetObject().Tag() != "CloudMask") { // a find is gone only after the frame
            last = hit;
            OnClickCollider(hit);
        }
    }
}

void GameTouchManager::JudgeIsClicked(Vector2 pixel)
{
    try {
        const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
        if (!shell || !shell->LevelViewBase() || shell->LevelViewBase()->ShowsProgressAt(pixel)) {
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

} // namespace vistoro
