#include "progression/quests/QuestWidget.h"

#include "core/EngineExtensions.h"
#include "core/GameDefine.h"
#include "core/ViewMgr.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/scene/ObjectPool.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "level/MapLevelBase.h"
#include "widgets/AnimationCurvePreinstall.h"
#include "widgets/CurveUtil.h"
#include "widgets/FlyCoinAtLevelView.h"
#include "widgets/LevelScreen.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

using engine::Object;
using engine::Ref;
using engine::Vector3;

namespace {

constexpr int AboveLessons = 700; // sorting order
constexpr float SparkRest = 0.3f; // seconds that the trail stays
constexpr float BumpSeconds = 0.15f; // one way

} // namespace

void QuestWidget::Describe(engine::Type<QuestWidget>& type)
{
    type.Base<Component>();
    type.Field("body", &QuestWidget::body);
    type.Field("flyItemCenter", &QuestWidget::flyItemCenter);
}

Ref<MoveEffect> QuestWidget::Column() const
{
    return GetObject().FindComponentAbove<MoveEffect>();
}

Ref<engine::RectTransform> QuestWidget::Rect() const
{
    return engine::RectTransform::Of(Ref<Object>(&GetObject()));
}

void QuestWidget::TryMoveItemInScreen() const
{
    if (const auto column = Column(); column && !column->IsShow(Rect())) {
        column->ItemMoveInScreen(Rect());
    }
}

void QuestWidget::TryMoveItemOutScreen() const
{
    if (const auto column = Column(); column && !column->IsShow(Rect())) {
        column->ItemMoveOutScreen(Rect());
    }
}

void QuestWidget::SetIsTop(bool isTop)
{
    if (isTop) {
        EngineExtensions::GetOrAddComponent<engine::Canvas>(&GetObject())->SetSortingOrder(AboveLessons);
        TryMoveItemInScreen();
    } else {
        engine::Destroy(GetObject().GetComponent<engine::Canvas>());
        TryMoveItemOutScreen();
    }
}

void QuestWidget::Fly(const Ref<Object>& object, const Vector3& worldPlace) const
{
    engine::Transform& flying = object->GetTransform();
    flying.SetPosition(MapLevelBase::InterfacePlace(worldPlace));
    // In the widget's own space: it may slide in meanwhile.
    const Vector3 bend = flyItemCenter->GetTransform().LocalPosition();
    engine::MoveLocalPath(
        object, CurveUtil::GetBezierPoints({ flying.LocalPosition(), bend, Vector3() }), FlightSeconds)
        .SetEase(AnimationCurvePreinstall::Instance()->getLevelQuestMoveEffectAnimationCurve);
}

void QuestWidget::FlySpark(const Vector3& worldPlace) const
{
    const Ref<Object> spark = GameDefine::CommonPool().Spawn("Prefab_effect_feixing01", Ref<Object>(&GetObject()));
    Fly(spark, worldPlace);
    GameDefine::CommonPool().DespawnLater(spark, FlightSeconds + SparkRest, &ViewMgr::ViewPool()->GetObject());
}

void QuestWidget::Bump() const
{
    engine::KillTweens(body);
    body->GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::ScaleTo(body, 0.9f, BumpSeconds).SetLoops(2, engine::Loop::BackAndForth);
}

engine::Task<> QuestWidget::FlyCoins(Ref<Object> from)
{
    const Ref<FlyCoinAtLevelView> counter = co_await FlyCoinAtLevelView::GetFlyCoinAtLevelViewAsync();
    const int coins = std::exchange(paidCoins, 0);
    if (!counter || coins <= 0) {
        co_return;
    }
    int before = PlayerDataMgr::Instance().Coin() - coins;
    for (const Ref<QuestWidget>& widget : LevelScreen::Current()->GetObject().FindComponents<QuestWidget>()) {
        before -= widget->paidCoins; // not shown yet: their coins fly later
    }
    const auto haveLanded = std::make_shared<bool>(false);
    counter->ShowAnimation(from->GetTransform().Position(), before, coins, [haveLanded] { *haveLanded = true; });
    const engine::Until landed([haveLanded, counter] { return *haveLanded || !counter; });
    co_await landed;
}

} // namespace vistoro
