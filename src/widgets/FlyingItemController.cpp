#include "widgets/FlyingItemController.h"

#include "engine/app/Random.h"
#include "engine/scene/ObjectPool.h"
#include "engine/types/Type.h"
#include "widgets/FlyingItem.h"

#include <algorithm>

namespace Talvo::VFX {

using engine::Ref;
using engine::Vector3;

namespace {

/// Somewhere in the square around a point.
Vector3 Near(float range)
{
    const float x = engine::Random::Decimal(-range, range);
    return { x, engine::Random::Decimal(-range, range) };
}

} // namespace

void FlyingItemController::Describe(engine::Type<FlyingItemController>& type)
{
    type.Base<Component>();
    type.Field("_startObject", &FlyingItemController::_startObject);
    type.Field("_endObject", &FlyingItemController::_endObject);
    type.Field("_autoStart", &FlyingItemController::_autoStart);
    type.Field("_pathNode", &FlyingItemController::_pathNode);
    type.Field("_itemTemplate", &FlyingItemController::_itemTemplate);
    type.Field("_itemNum", &FlyingItemController::_itemNum);
    type.Field("_maxItemNum", &FlyingItemController::_maxItemNum);
    type.Field("flyingTime", &FlyingItemController::flyingTime);
    type.Field("separateRange", &FlyingItemController::separateRange);
    type.Field("_itemEase", &FlyingItemController::_itemEase);
    type.Field("_pathPoint", &FlyingItemController::_pathPoint);
    type.Field("_pathPointRandomRange", &FlyingItemController::_pathPointRandomRange);
}

void FlyingItemController::OnCreate()
{
    _itemPool = GetObject().AddComponent<engine::ObjectPool>();
    for (int i = 0; i < _maxItemNum; ++i) {
        _itemPool->Spawn(_itemTemplate, &GetObject()); // now, so that the first run does not stutter
    }
    _itemPool->DespawnAll();
}

void FlyingItemController::OnStart()
{
    if (!_autoStart) {
        return;
    }
    if (!_endObject) {
        throw engine::ArgumentFailure("[VFX] --- 自动启动, 无法找到终点目标!", "_endObject");
    }
    StartFlying(_itemNum, _endObject->GetTransform().Position(), _itemEase);
}

void FlyingItemController::StartFlying(int itemNum, const Vector3& endPoint, engine::Ease ease,
    engine::Action onEachFinished, engine::Action onComplete)
{
    StartRoutine(SendItems(
        std::min(itemNum, _maxItemNum), endPoint, ease, std::move(onEachFinished), std::move(onComplete)));
}

engine::Task<> FlyingItemController::SendItems(
    int count, Vector3 endPoint, engine::Ease ease, engine::Action onEachFinished, engine::Action onComplete)
{
    for (int i = 0; i < count; ++i) {
        SendItem(endPoint, ease, onEachFinished);
        co_await engine::Seconds(engine::Random::Decimal(0.1f, 0.2f));
    }
    onComplete();
}

void FlyingItemController::SendItem(
    const Vector3& endPoint, engine::Ease ease, const engine::Action& onEachFinished)
{
    const Ref<engine::Object> object = _itemPool->Spawn(_itemTemplate, &GetObject());
    const auto item = object->GetComponent<FlyingItemBase>();
    const auto land = [this, object, item, onEachFinished] {
        if (item->AliveTime() > 0) {
            _itemPool->DespawnLater(object, item->AliveTime());
        } else {
            _itemPool->Despawn(object);
        }
        onEachFinished();
    };
    item->FlyTo(MakeRoute(endPoint), Near(separateRange), ease, flyingTime, { this, land });
}

std::vector<Vector3> FlyingItemController::MakeRoute(const Vector3& endPoint) const
{
    std::vector<Vector3> route { _startObject ? _startObject->GetTransform().Position() : GetTransform().Position() };
    for (const Ref<engine::Object>& mark : _pathNode->Children()) {
        const bool isLoose = _pathPoint && mark == _pathPoint;
        route.push_back(mark->GetTransform().Position() + (isLoose ? Near(_pathPointRandomRange) : Vector3()));
    }
    route.push_back(endPoint);
    return route;
}

void TalvoVFXRoot::Describe(engine::Type<TalvoVFXRoot>& type)
{
    type.Base<Component>();
    type.Field("_root", &TalvoVFXRoot::_root);
    type.Field("_content", &TalvoVFXRoot::_content);
    type.Field("_fx", &TalvoVFXRoot::_fx);
    type.Field("_top", &TalvoVFXRoot::_top);
}

} // namespace Talvo::VFX
