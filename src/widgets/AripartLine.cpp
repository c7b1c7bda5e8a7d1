#include "widgets/AripartLine.h"

#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::Vector2;
using engine::Vector3;

namespace {

constexpr float RoughPi = 3.1415f; // what the ways in the pictures were tuned with
constexpr float Nothing = 1e-5f; // shorter ways have no direction

Vector2 DirectionOf(Vector2 way)
{
    const float length = way.Length();
    return length < Nothing ? Vector2() : way / length;
}

/// How far the next two frames go: what is nearer counts as reached.
float Reachable(float speed)
{
    return 2 * speed * engine::Clock::Step();
}

} // namespace

void AripartLine::Describe(engine::Type<AripartLine>& type)
{
    type.Base<Component>();
    type.Field("taget", &AripartLine::taget);
    type.Field("points", &AripartLine::points);
    type.Field("speed", &AripartLine::speed);
    type.Field("anglesSpeed", &AripartLine::anglesSpeed);
    type.Field("minTime", &AripartLine::minTime);
    type.Field("maxTime", &AripartLine::maxTime);
}

float AripartLine::GetIncludedAngle(Vector2 a, Vector2 b)
{
    const Vector2 from = DirectionOf(a), to = DirectionOf(b);
    const float angle = std::acos(std::clamp(from.x * to.x + from.y * to.y, -1.0f, 1.0f)) * 180 / RoughPi;
    return a.x * b.y - a.y * b.x > 0 ? angle : -angle;
}

void AripartLine::OnStart()
{
    if (points.size() < 2) {
        return; // no way to go
    }
    for (std::size_t i = 1; i < points.size(); ++i) {
        way.push_back(points[i]->GetTransform().Position());
    }
    Vector3 last = points.front()->GetTransform().Position();
    for (std::size_t i = 0; i + 1 < way.size(); last = way[i++]) {
        corners.push_back(GetIncludedAngle((way[i] - last).XY(), (way[i + 1] - way[i]).XY()));
    }
    StartRoutine(Spawn());
}

engine::Task<> AripartLine::Spawn()
{
    while (true) {
        co_await engine::Seconds(engine::Random::Decimal(minTime, maxTime));
        const engine::Ref<engine::Object> copy = engine::Clone(taget, &GetObject());
        copy->GetTransform().SetPosition(taget->GetTransform().Position());
        copy->GetTransform().SetAngles(taget->GetTransform().Angles());
        copy->SetActive(true);
        travellers.push_back({ copy, 0, {} });
    }
}

void AripartLine::OnUpdate()
{
    std::erase_if(travellers, [](const Aripart& traveller) { return !traveller.taget; });
    for (Aripart& traveller : travellers) {
        Move(traveller);
        Turn(traveller);
    }
}

void AripartLine::Move(Aripart& traveller) const
{
    engine::Transform& place = traveller.taget->GetTransform();
    const Vector3 rest = way[traveller.next] - place.Position();
    if (const float distance = rest.Length(); distance >= Reachable(speed)) {
        place.SetPosition(place.Position() + rest * (speed * engine::Clock::Step() / distance));
    } else {
        Reach(traveller);
    }
}

void AripartLine::Reach(Aripart& traveller) const
{
    if (traveller.next < corners.size()) {
        const float corner = corners[traveller.next];
        const float heading = traveller.taget->GetTransform().Angles().z + corner;
        traveller.turns.push_back({ heading - 360 * std::floor(heading / 360), corner > 0 });
    }
    if (++traveller.next == way.size()) {
        traveller.turns.clear();
        engine::Destroy(traveller.taget);
    }
}

void AripartLine::Turn(Aripart& traveller) const
{
    if (traveller.turns.empty()) {
        return;
    }
    const Aripart::Turn& turn = traveller.turns.front();
    engine::Transform& place = traveller.taget->GetTransform();
    const Vector3 angles = place.Angles();
    if (std::abs(angles.z - turn.heading) >= Reachable(anglesSpeed)) {
        const float step = anglesSpeed * engine::Clock::Step();
        place.SetAngles(angles + Vector3 { 0, 0, turn.isLeft ? step : -step });
    } else {
        traveller.turns.pop_front();
    }
}

} // namespace vistoro
