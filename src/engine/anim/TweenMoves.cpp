#include "engine/anim/Tween.h"

#include "engine/app/Random.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

template <class Place = Transform> Ref<Place> PlaceOf(const TweenTarget& target)
{
    if (target.Get().Identity() == nullptr) {
        ThrowNullReference();
    }
    auto* place = dynamic_cast<Place*>(&*target.Get());
    if (place == nullptr) {
        throw ArgumentFailure("The tween needs another kind of transform", "target");
    }
    return place;
}

Tween MoveAxis(const TweenTarget& target, bool inWorld, float Vector3::*axis, float to, float duration)
{
    const auto read = [inWorld](const Transform& place) { return inWorld ? place.Position() : place.LocalPosition(); };
    return Animate(
        PlaceOf(target), [=](const Transform& place) { return read(place).*axis; },
        [=](Transform& place, float value) {
            Vector3 position = read(place);
            position.*axis = value;
            inWorld ? place.SetPosition(position) : place.SetLocalPosition(position);
        },
        to, duration);
}

Tween MoveAnchoredAxis(const TweenTarget& target, float Vector2::*axis, float to, float duration)
{
    return Animate(
        PlaceOf<RectTransform>(target), [=](const RectTransform& place) { return place.AnchoredPosition().*axis; },
        [=](RectTransform& place, float value) {
            Vector2 position = place.AnchoredPosition();
            position.*axis = value;
            place.SetAnchoredPosition(position);
        },
        to, duration);
}

/// The angles that mean the same as `from` and lie nearest to `to`.
Vector3 NearestTo(const Vector3& to, const Vector3& from)
{
    const auto nearest = [](float goal, float start) { return goal - std::remainder(goal - start, 360.0f); };
    return { nearest(to.x, from.x), nearest(to.y, from.y), nearest(to.z, from.z) };
}

/// A curve through points, walked by the fraction of its length.
class Path {
public:
    Path(std::vector<Vector3> stops, PathKind kind) : points(std::move(stops)), kind(kind)
    {
        const int steps = kind == PathKind::Straight ? 1 : 10;
        Vector3 last = points.front();
        for (std::size_t segment = 0; segment + 1 < points.size(); ++segment) {
            for (int i = 1; i <= steps; ++i) {
                const float place = segment + static_cast<float>(i) / steps;
                const Vector3 next = At(place);
                length += (next - last).Length();
                marks.push_back({ length, place });
                last = next;
            }
        }
    }

    Vector3 AtFraction(float fraction) const
    {
        if (fraction >= 1) {
            return points.back();
        }
        const float wanted = std::max(fraction, 0.0f) * length;
        Mark before;
        for (const Mark& mark : marks) {
            if (mark.distance > wanted) { // so its piece is longer than 0
                const float part = (wanted - before.distance) / (mark.distance - before.distance);
                return At(before.place + part * (mark.place - before.place));
            }
            before = mark;
        }
        return points.back();
    }

private:
    /// `place` counts in segments.
    Vector3 At(float place) const
    {
        const int last = static_cast<int>(points.size()) - 1;
        const int segment = std::clamp(static_cast<int>(place), 0, last - 1);
        const float t = place - segment;
        const Vector3 &b = points[segment], &c = points[segment + 1];
        if (kind == PathKind::Straight) {
            return b + (c - b) * t;
        }
        // Beyond the ends the curve goes on as if mirrored.
        const Vector3 a = segment > 0 ? points[segment - 1] : b * 2 - c;
        const Vector3 d = segment + 2 <= last ? points[segment + 2] : c * 2 - b;
        return (b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * (t * t) + (b * 3 - a - c * 3 + d) * (t * t * t))
            * 0.5f;
    }

    struct Mark {
        float distance = 0, place = 0;
    };
    std::vector<Vector3> points;
    std::vector<Mark> marks;
    PathKind kind;
    float length = 0;
};

Tween MovePath(const TweenTarget& target, bool inWorld, std::vector<Vector3> points, float duration, PathKind kind)
{
    if (points.empty()) {
        throw ArgumentFailure("A path needs a point", "points");
    }
    auto path = std::make_shared<std::unique_ptr<Path>>(); // made when the tween begins
    const auto begin = [=](const Transform& place) {
        std::vector<Vector3> stops { inWorld ? place.Position() : place.LocalPosition() };
        stops.insert(stops.end(), points.begin(), points.end());
        *path = std::make_unique<Path>(std::move(stops), kind);
        return 0.0f;
    };
    const auto follow = [=](Transform& place, float fraction) {
        const Vector3 position = (*path)->AtFraction(fraction);
        inWorld ? place.SetPosition(position) : place.SetLocalPosition(position);
    };
    return Animate(PlaceOf(target), begin, follow, 1, duration);
}

/// Swings from side to side around where it began.
struct Swings {
    Vector3 start;
    std::vector<Vector3> ends; ///< offsets; the first and the last are 0

    void Begin(const Vector3& place, const Vector3& strength, int count, float randomness, bool fades)
    {
        start = place;
        ends.assign(1, {});
        float angle = Random::Decimal(0, 360);
        for (int i = 0; i < count; ++i) {
            const float radians = angle * std::numbers::pi_v<float> / 180;
            // Depth swings with the first axis.
            const Vector3 direction(std::cos(radians), std::sin(radians), std::cos(radians));
            ends.push_back(strength * direction * (fades ? 1 - static_cast<float>(i) / count : 1));
            angle += 180 + Random::Decimal(-randomness, randomness);
        }
        ends.push_back({});
    }
    Vector3 At(float progress) const
    {
        const float place = std::clamp(progress, 0.0f, 1.0f) * (ends.size() - 1);
        const std::size_t from = std::min(static_cast<std::size_t>(place), ends.size() - 2);
        return start + ends[from] + (ends[from + 1] - ends[from]) * ApplyEase(Ease::InOutSine, place - from);
    }
};

} // namespace

Tween MoveWorld(const TweenTarget& target, const Vector3& to, float duration)
{
    return Animate(PlaceOf(target), &Transform::Position, &Transform::SetPosition, to, duration);
}
Tween MoveWorldY(const TweenTarget& target, float to, float duration)
{
    return MoveAxis(target, true, &Vector3::y, to, duration);
}

Tween MoveLocal(const TweenTarget& target, const Vector3& to, float duration)
{
    return Animate(PlaceOf(target), &Transform::LocalPosition, &Transform::SetLocalPosition, to, duration);
}
Tween MoveLocalX(const TweenTarget& target, float to, float duration)
{
    return MoveAxis(target, false, &Vector3::x, to, duration);
}
Tween MoveLocalY(const TweenTarget& target, float to, float duration)
{
    return MoveAxis(target, false, &Vector3::y, to, duration);
}

Tween MoveAnchored(const TweenTarget& target, Vector2 to, float duration)
{
    return Animate(PlaceOf<RectTransform>(target), &RectTransform::AnchoredPosition,
        &RectTransform::SetAnchoredPosition, to, duration);
}
Tween MoveAnchoredX(const TweenTarget& target, float to, float duration)
{
    return MoveAnchoredAxis(target, &Vector2::x, to, duration);
}
Tween MoveAnchoredY(const TweenTarget& target, float to, float duration)
{
    return MoveAnchoredAxis(target, &Vector2::y, to, duration);
}

Tween ResizeTo(const TweenTarget& target, Vector2 sizeDelta, float duration)
{
    return Animate(
        PlaceOf<RectTransform>(target), &RectTransform::SizeDelta, &RectTransform::SetSizeDelta, sizeDelta, duration);
}

Tween ScaleTo(const TweenTarget& target, const Vector3& to, float duration)
{
    return Animate(PlaceOf(target), &Transform::LocalScale, &Transform::SetLocalScale, to, duration);
}
Tween ScaleTo(const TweenTarget& target, float to, float duration)
{
    return ScaleTo(target, { to, to, to }, duration);
}

Tween RotateWorld(const TweenTarget& target, const Vector3& to, float duration)
{
    return Animate(
        PlaceOf(target), [to](const Transform& place) { return NearestTo(to, place.Angles()); }, &Transform::SetAngles,
        to, duration);
}
Tween RotateLocal(const TweenTarget& target, const Vector3& to, float duration)
{
    return Animate(
        PlaceOf(target), [to](const Transform& place) { return NearestTo(to, place.LocalAngles()); },
        &Transform::SetLocalAngles, to, duration);
}
Tween RotateLocal(const TweenTarget& target, float aboutZ, float duration)
{
    const Ref<Transform> place = PlaceOf(target);
    return RotateLocal(target, { place->LocalAngles().x, place->LocalAngles().y, aboutZ }, duration);
}

Tween MoveWorldPath(const TweenTarget& target, std::vector<Vector3> points, float duration, PathKind kind)
{
    return MovePath(target, true, std::move(points), duration, kind);
}
Tween MoveLocalPath(const TweenTarget& target, std::vector<Vector3> points, float duration, PathKind kind)
{
    return MovePath(target, false, std::move(points), duration, kind);
}

Tween Shake(const TweenTarget& target, const Vector3& strength, float duration, float swingsPerSecond, float randomness,
    bool fades)
{
    const int count = std::max(1, static_cast<int>(std::lround(duration * swingsPerSecond)));
    auto swings = std::make_shared<Swings>();
    const auto begin = [=](const Transform& place) {
        swings->Begin(place.LocalPosition(), strength, count, randomness, fades);
        return 0.0f;
    };
    const auto swing = [=](Transform& place, float progress) { place.SetLocalPosition(swings->At(progress)); };
    return Animate(PlaceOf(target), begin, swing, 1, duration).SetEase(Ease::Linear);
}

} // namespace engine
