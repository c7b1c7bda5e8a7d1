#include "props/CompassUIView.h"

#include "core/EventMgr.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/render/Camera.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/DrawingOrder.h"
#include "level/GameTouchManager.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "services/Analytics.h"
#include "widgets/LevelScreen.h"
#include "widgets/ShowItemEffectManager.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <utility>

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector2;

namespace {

constexpr float SecondsBetweenSearches = 0.5f; // each looks at all that is hidden
constexpr float TurnSpeed = 10; // the share of the way that it turns in a second
constexpr float NearDistance = 0.7f; // interface units: the thing lies under the compass
constexpr float ShakeSeconds = 0.2f; // one way
constexpr float NeedleLength = 200; // canvas units, from the middle
constexpr float ClearAlpha = 0.5f; // of a needle that lies over what it points at

} // namespace

void CompassUIView::Describe(engine::Type<CompassUIView>& type)
{
    type.Base<engine::Component>();
    type.Field("compassImage", &CompassUIView::compassImage);
    type.Field("fade", &CompassUIView::fade);
}

void CompassUIView::OnCreate()
{
    EventMgr::Instance().AddListener<OnFindItemEventSuccess>({ this, &CompassUIView::OnFind });
    EventMgr::Instance().AddListener<MatchSelectEvent>({ this, &CompassUIView::OnSelect });
    EventMgr::Instance().AddListener<LevelViewCloseEvent>({ this, &CompassUIView::OnLevelClosed });
}

void CompassUIView::Open(float duration, bool ringsTarget, engine::Action whenClosed)
{
    durationTime = duration;
    isShowGreenCircle = ringsTarget;
    closed = std::move(whenClosed);
    PlayStartEffect();
    searchTime = SecondsBetweenSearches; // it looks at once, but not while its own lesson still covers the picture
}

int CompassUIView::SecondsLeft() const
{
    return std::max(0, static_cast<int>(durationTime - std::floor(runTime)));
}

void CompassUIView::OnUpdate()
{
    if (isClosed) {
        return;
    }
    const float step = engine::Clock::Step();
    searchTime += step;
    if (searchTime >= SecondsBetweenSearches && LevelScreen::IsWatched()) { // not while a dialog covers the picture
        FindTargetItem();
    }
    if (currentTarget) {
        PointToTargetItem(step);
    }
    if (LevelScreen::IsWatched()) {
        runTime += step;
    }
    if (runTime >= durationTime) {
        CloseCompassUI();
        closed();
    }
}

void CompassUIView::FindTargetItem()
{
    searchTime = 0;
    currentTarget = {};
    std::pair<bool, float> nearest; // what the player can't get to see from afar comes last
    for (const Ref<Object>& item : LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase()->ItemsInReach()) {
        if (!item) {
            continue;
        }
        const std::pair distance(StaysBelow(*item), DirectionTo(*item).Length());
        if (!currentTarget || distance < nearest) {
            currentTarget = item;
            nearest = distance;
        }
    }
    if (currentTarget && isShowGreenCircle) {
        ShowItemEffectManager::Instance().ShowItemCircle(currentTarget);
    }
}

bool CompassUIView::StaysBelow(const Object& item) const
{
    const engine::Camera& camera = *engine::Camera::Main();
    const float wayDown = camera.VisibleArea().y - GameTouchManager::Instance()->Area().y;
    const Vector2 pixel = camera.WorldToScreen(item.GetTransform().Position() + engine::Vector3 { 0, wayDown, 0 });
    return engine::Camera::Interface()->ScreenToWorld(pixel).y < GetTransform().Position().y
        && engine::DrawingOrder::Current().Find(pixel).graphic;
}

Vector2 CompassUIView::DirectionTo(const Object& item) const
{
    const Vector2 pixel = engine::Camera::Main()->WorldToScreen(item.GetTransform().Position());
    return engine::Camera::Interface()->ScreenToWorld(pixel).XY() - GetTransform().Position().XY();
}

void CompassUIView::PointToTargetItem(float step)
{
    const Vector2 direction = DirectionTo(*currentTarget);
    const float wanted = std::atan2(-direction.x, direction.y) * 180 / std::numbers::pi_v<float>;
    angle += std::remainder(wanted - angle, 360.0f) * std::min(1.0f, TurnSpeed * step); // the shorter way
    engine::Transform& needle = compassImage->GetTransform();
    needle.SetLocalAngles({ 0, 0, angle });
    SetShaking(direction.Length() < NearDistance);
    if (!isOpening) {
        const float reach = (needle.ToWorld({ 0, NeedleLength, 0 }) - needle.Position()).Length();
        const float alpha = direction.Length() < reach ? ClearAlpha : 1;
        fade->SetAlpha(fade->Alpha() + (alpha - fade->Alpha()) * std::min(1.0f, TurnSpeed * step));
    }
}

void CompassUIView::SetShaking(bool value)
{
    if (isOpening || isShaking == value) {
        return;
    }
    isShaking = value;
    engine::KillTweens(compassImage);
    compassImage->GetTransform().SetLocalScale({ 1, 1, 1 });
    if (value) {
        engine::ScaleTo(compassImage, 1.05f, ShakeSeconds).SetLoops(-1, engine::Loop::BackAndForth);
    }
}

void CompassUIView::OnFind(const OnFindItemEventSuccess&)
{
    if (isClosed) {
        return;
    }
    ++findCount;
    if (isShowGreenCircle) {
        ShowItemEffectManager::Instance().HideItemCircle();
    }
    FindTargetItem();
}

/// The needle leaves what was just picked up for its twin.
void CompassUIView::OnSelect(const MatchSelectEvent&)
{
    searchTime = SecondsBetweenSearches;
}

void CompassUIView::CloseCompassUI()
{
    if (std::exchange(isClosed, true)) {
        return;
    }
    if (isShowGreenCircle) {
        ShowItemEffectManager::Instance().HideItemCircle();
    }
    Analytics::CompassUseResult(LevelManager::Instance()->CurrentPlace(), findCount);
    PlayReleaseEffect();
}

void CompassUIView::PlayStartEffect()
{
    fade->SetAlpha(0.1f);
    compassImage->GetTransform().SetLocalScale({ 0, 0, 1 });
    engine::Sequence()
        .Then(engine::ScaleTo(compassImage, 1.1f, 0.2f).SetEase(engine::Ease::OutCirc))
        .Then(engine::ScaleTo(compassImage, 1, 0.1f));
    engine::FadeTo(fade, 1, 0.3f).OnComplete({ this, [this] { isOpening = false; } });
}

void CompassUIView::PlayReleaseEffect()
{
    const Ref<Object> compass(&GetObject());
    engine::KillTweens(compassImage);
    engine::KillTweens(fade);
    engine::ScaleTo(compassImage, 0.7f, 0.3f).SetEase(engine::Ease::InBack);
    engine::FadeTo(fade, 0, 0.35f).OnComplete([compass] { engine::Destroy(compass); });
}

} // namespace vistoro
