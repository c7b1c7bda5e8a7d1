#include "engine/ui/FollowConstraint.h"

#include "engine/app/App.h"
#include "engine/types/Type.h"

namespace engine {

namespace {

struct FollowState {
    std::vector<Ref<FollowConstraint>> running; // in the order in which they were enabled
};

float Ratio(float value, float by)
{
    return by == 0 ? 0 : value / by;
}

} // namespace

void FollowConstraint::Describe(Type<FollowConstraint>& type)
{
    type.Base<Component>();
    type.Field("target", &FollowConstraint::target);
    type.Field("offset", &FollowConstraint::offset);
    type.Field("rest", &FollowConstraint::rest);
    type.Field("weight", &FollowConstraint::weight);
}

void FollowConstraint::SetTarget(Ref<Object> value)
{
    target = std::move(value);
    isChanged = true;
}
void FollowConstraint::SetOffset(const Vector3& value)
{
    offset = value;
    isChanged = true;
}
void FollowConstraint::SetRest(const Vector3& value)
{
    rest = value;
    isChanged = true;
}
void FollowConstraint::SetWeight(float value)
{
    weight = value;
    isChanged = true;
}

void FollowConstraint::OnEnable()
{
    isChanged = true;
    PerRun<FollowState>().running.emplace_back(this);
}

void FollowConstraint::OnDisable()
{
    std::erase_if(
        PerRun<FollowState>().running, [this](const auto& constraint) { return !constraint || constraint == this; });
}

void FollowConstraint::RunAll()
{
    for (const Ref<FollowConstraint>& constraint : PerRun<FollowState>().running) {
        if (!constraint || !constraint->target) {
            continue;
        }
        const Transform& self = constraint->GetTransform();
        const Transform& target = constraint->target->GetTransform();
        if (constraint->isChanged || target.Version() != constraint->seenTarget
            || self.Version() != constraint->seenSelf) {
            constraint->Follow(target);
            constraint->seenTarget = target.Version();
            constraint->seenSelf = self.Version();
            constraint->isChanged = false;
        }
    }
}

void PositionConstraint::Describe(Type<PositionConstraint>& type)
{
    type.Base<FollowConstraint>();
}

void PositionConstraint::Follow(const Transform& target)
{
    const Ref<Object> parent = GetObject().Parent();
    const Vector3 place = parent ? parent->GetTransform().ToLocal(target.Position()) : target.Position();
    GetTransform().SetLocalPosition(Weighted(place + Offset()));
}

void ScaleConstraint::Describe(Type<ScaleConstraint>& type)
{
    type.Base<FollowConstraint>();
}

void ScaleConstraint::Follow(const Transform& target)
{
    const Ref<Object> parent = GetObject().Parent();
    const Vector3 around = parent ? parent->GetTransform().WorldScale() : Vector3(1, 1, 1);
    const Vector3 scale = target.WorldScale();
    GetTransform().SetLocalScale(
        Weighted(Vector3(Ratio(scale.x, around.x), Ratio(scale.y, around.y), Ratio(scale.z, around.z)) * Offset()));
}

} // namespace engine
