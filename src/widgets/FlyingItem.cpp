#include "widgets/FlyingItem.h"

#include "engine/anim/Animator.h"
#include "engine/app/Random.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace Talvo::VFX {

using engine::Vector3;

namespace {

constexpr float TrailEndTime = 0.2f; // seconds

/// The offset shrinks over the last points, so that items meet at the end.
void MoveAside(std::vector<Vector3>& path, Vector3 offset)
{
    float share = 1;
    for (std::size_t i = 0; i + 1 < path.size(); ++i) {
        if (i + 3 >= path.size()) {
            share = std::max(share - 0.35f, 0.0f);
        }
        offset = offset * share;
        path[i] += offset;
    }
}

} // namespace

void FlyingItemBase::Describe(engine::Type<FlyingItemBase>& type)
{
    type.Base<Component>();
    type.Field("_itemObj", &FlyingItemBase::_itemObj);
    type.Field("_fxTrial", &FlyingItemBase::_fxTrial);
}

void FlyingItemBase::FlyTo(
    std::vector<Vector3> path, Vector3 offset, engine::Ease ease, float flyingTime, engine::Action callback)
{
    _flyingTime = flyingTime;
    MoveAside(path, offset);
    GetTransform().SetPosition(path.front());
    OnMoveStart();
    engine::MoveWorldPath(GetTransform(), std::move(path), flyingTime)
        .SetEase(ease)
        .OnComplete({ this, [this, callback] {
                         callback();
                         OnMoveEnd();
                     } });
}

void FlyingItemBase::ShowItem(std::string_view state, float from)
{
    aliveTime = _flyingTime + TrailEndTime;
    _itemObj->SetActive(true);
    _itemObj->GetTransform().SetLocalScale({ 1, 1, 1 });
    _fxTrial->GetTransform().SetLocalScale({ 1, 1, 1 });
    if (const auto animator = GetComponent<engine::Animator>()) {
        animator->Play(state, from);
    }
    engine::ScaleTo(_fxTrial, 0, TrailEndTime).SetDelay(_flyingTime);
}

void FlyingCoin::Describe(engine::Type<FlyingCoin>& type)
{
    type.Base<FlyingItemBase>();
}

void FlyingCoin::OnMoveStart()
{
    constexpr float EndScale = 0.72f;
    const float atFullSize = _flyingTime * 0.857f;
    ShowItem("Rolling", engine::Random::Decimal(0, 1));
    engine::ScaleTo(_itemObj, EndScale, _flyingTime - atFullSize).SetDelay(atFullSize);
}

void FlyingStar::Describe(engine::Type<FlyingStar>& type)
{
    type.Base<FlyingItemBase>();
}

} // namespace Talvo::VFX
