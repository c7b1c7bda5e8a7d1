#include "props/NewRadarItem.h"

#include "core/EventMgr.h"
#include "core/ScreenNamed.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "services/Analytics.h"

namespace vistoro {

void NewRadarItem::Describe(engine::Type<NewRadarItem>& type)
{
    type.Base<engine::Component>();
    type.Field("newRadarTransform", &NewRadarItem::newRadarTransform);
    type.Field("defNewRadarR", &NewRadarItem::defNewRadarR);
}

void NewRadarItem::OnCreate()
{
    EventMgr::Instance().AddListener<NewRadarItemEvent>({ this, &NewRadarItem::OnFindItem });
}

void NewRadarItem::Show(engine::Ref<engine::Object> hidden, engine::Vector2 middle, float circleRadius, int waited)
{
    target = std::move(hidden);
    radius = circleRadius;
    scanTime = waited;
    GetTransform().SetPosition({ middle.x, middle.y, 0 });
    newRadarTransform->GetTransform().SetLocalScale({ 0, 0, 1 });
    const float scale = radius / defNewRadarR;
    engine::ScaleTo(newRadarTransform, { scale, scale, 1 }, 0.5f).SetEase(engine::Ease::OutBack);
}

void NewRadarItem::OnUpdate()
{
    time += engine::Clock::Step();
}

engine::Vector3 NewRadarItem::TipPosition() const
{
    return GetTransform().Position() + engine::Vector3 { 0, radius, 0 };
}

/// Everything within the circle counts, not only the thing that it was drawn for.
void NewRadarItem::OnFindItem(const NewRadarItemEvent& event)
{
    const engine::Vector2 place = event.Transform->GetTransform().Position().XY();
    if (event.Transform != target && (place - GetTransform().Position().XY()).Length() >= radius) {
        return;
    }
    Analytics::Radar2Scan(LevelManager::Instance()->CurrentPlace(), scanTime, static_cast<int>(time));
    engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
    TryTeach();
}

/// After the first one the player learns that the radar goes on by itself.
void NewRadarItem::TryTeach()
{
    const auto guides = NativeDataManager::GetNativeData<GuideData>();
    if (guides->guideRadar2) {
        return;
    }
    const auto setSeen = [guides] {
        guides->guideRadar2 = true;
        guides->Save(true);
    };
    LevelPopupView lesson(ScreenNamed("NewRadarAndGlassGuide"), ViewDatas::Of(PropType::NewRadarProp, true));
    lesson.ShowOnce([guides] { return guides->guideRadar2; }, setSeen);
    LevelManager::Instance()->AddPopupViewInQueueTask(
        LevelPopSort::NewRadarAndGlassGuide, std::move(lesson), QueueTaskScenesType::Normal);
}

} // namespace vistoro
