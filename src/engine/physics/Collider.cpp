#include "engine/physics/Collider.h"

#include "engine/app/App.h"
#include "engine/render/Camera.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

namespace engine {

namespace {

struct PhysicsState {
    std::vector<Ref<Collider>> colliders; // those that can be hit, in the order in which they came
};

float Cross(Vector2 a, Vector2 b)
{
    return a.x * b.y - a.y * b.x;
}

float DistanceToEdge(Vector2 point, Vector2 from, Vector2 to)
{
    const Vector2 edge = to - from, way = point - from;
    const float square = edge.x * edge.x + edge.y * edge.y;
    const float part = square == 0 ? 0 : std::clamp((way.x * edge.x + way.y * edge.y) / square, 0.0f, 1.0f);
    return (way - edge * part).Length();
}

std::int64_t HighestSortingOrder(const Object& object)
{
    std::int64_t highest = std::numeric_limits<std::int64_t>::min();
    for (const Ref<SpriteRenderer>& sprite : object.FindComponents<SpriteRenderer>()) {
        highest = std::max<std::int64_t>(highest, sprite->SortingOrder());
    }
    return highest;
}

} // namespace

void Collider::Describe(Type<Collider>& type)
{
    type.Base<Component>();
}

void Collider::OnEnable()
{
    PerRun<PhysicsState>().colliders.emplace_back(this);
}

void Collider::OnDisable()
{
    std::erase_if(PerRun<PhysicsState>().colliders,
        [this](const Ref<Collider>& collider) { return !collider || collider == this; });
}

void BoxCollider::Describe(Type<BoxCollider>& type)
{
    type.Base<Collider>();
    type.Field("size", &BoxCollider::size);
    type.Field("offset", &BoxCollider::offset);
}

float BoxCollider::DistanceTo(Vector2 point) const
{
    const Affine place = GetTransform().LocalToWorld().Flat();
    const Vector2 half = size / 2;
    const std::array<Vector2, 4> corners { place.Apply(offset - half),
        place.Apply(offset + Vector2 { -half.x, half.y }), place.Apply(offset + half),
        place.Apply(offset + Vector2 { half.x, -half.y }) };
    float distance = std::numeric_limits<float>::max();
    bool isLeftOfAll = true, isRightOfAll = true; // mirrored objects have their corners the other way round
    for (std::size_t i = 0; i < 4; ++i) {
        const Vector2 from = corners[i], to = corners[(i + 1) % 4];
        const float side = Cross(to - from, point - from);
        isLeftOfAll &= side >= 0;
        isRightOfAll &= side <= 0;
        distance = std::min(distance, DistanceToEdge(point, from, to));
    }
    // A box seen from its edge is a line: every point on its line would count as inside.
    const bool hasArea = Cross(corners[1] - corners[0], corners[2] - corners[0]) != 0;
    return hasArea && (isLeftOfAll || isRightOfAll) ? 0 : distance;
}

void CircleCollider::Describe(Type<CircleCollider>& type)
{
    type.Base<Collider>();
    type.Field("radius", &CircleCollider::radius);
    type.Field("offset", &CircleCollider::offset);
}

float CircleCollider::DistanceTo(Vector2 point) const
{
    const Matrix& place = GetTransform().LocalToWorld();
    const Vector3 scale = place.Scale();
    const float distance = (point - place.Point(offset).XY()).Length() - radius * std::max(scale.x, scale.y);
    return std::max(distance, 0.0f);
}

Ref<Collider> Physics::CastSphere(const Camera& camera, Vector2 pixel, float radius)
{
    constexpr float SameStop = 1e-5f; // depths of objects in different places of the tree differ by rounding
    const Ray ray = camera.ScreenToRay(pixel);
    Ref<Collider> first;
    float firstStop = 0;
    for (const Ref<Collider>& collider : PerRun<PhysicsState>().colliders) {
        if (!collider) {
            continue;
        }
        const float depth = collider->GetTransform().Position().z;
        const float distance = collider->DistanceTo(ray.origin.XY());
        if (distance > radius || depth < ray.origin.z) {
            continue;
        }
        const float stop = depth - std::sqrt(radius * radius - distance * distance);
        const bool isTie = first && std::abs(stop - firstStop) <= SameStop;
        if (!first || (!isTie && stop < firstStop)
            || (isTie && HighestSortingOrder(collider->GetObject()) >= HighestSortingOrder(first->GetObject()))) {
            first = collider;
            firstStop = stop;
        }
    }
    return first;
}

} // namespace engine
