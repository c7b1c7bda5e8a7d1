#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Keeps its object where another one is, or as large, while it is enabled. It acts
/// after layout and scrolling, so that a badge sticks to its entry in a moving list
/// although it lives, and is drawn, somewhere else.
class FollowConstraint : public Component {
public:
    static void Describe(Type<FollowConstraint>& type);

    /// Without a target, or when it is gone, the object stays where it is.
    const Ref<Object>& Target() const { return target; }
    void SetTarget(Ref<Object> value);
    /// Added to the position, or multiplied with the scale, in the space of the object's parent.
    const Vector3& Offset() const { return offset; }
    void SetOffset(const Vector3& value);
    /// The local value at weight 0.
    const Vector3& Rest() const { return rest; }
    void SetRest(const Vector3& value);
    /// From 0, at rest, to 1, right on the target.
    void SetWeight(float value);

    void OnEnable() override;
    void OnDisable() override;

    static void RunAll(); ///< step 8 of a frame

protected:
    FollowConstraint(const Vector3& offset, const Vector3& rest) : offset(offset), rest(rest) { }
    /// Moves the object to `rest` + `weight` * (target's value - `rest`).
    virtual void Follow(const Transform& target) = 0;
    Vector3 Weighted(const Vector3& followed) const { return rest + (followed - rest) * weight; }

private:
    Ref<Object> target;
    Vector3 offset, rest;
    float weight = 1;
    // Both unchanged since the last frame: nothing to do.
    std::uint32_t seenTarget = 0, seenSelf = 0;
    bool isChanged = true;
};

class PositionConstraint : public FollowConstraint {
public:
    static void Describe(Type<PositionConstraint>& type);
    PositionConstraint() : FollowConstraint({}, {}) { }

private:
    void Follow(const Transform& target) override;
};

class ScaleConstraint : public FollowConstraint {
public:
    static void Describe(Type<ScaleConstraint>& type);
    ScaleConstraint() : FollowConstraint({ 1, 1, 1 }, { 1, 1, 1 }) { }

private:
    void Follow(const Transform& target) override;
};

} // namespace engine
