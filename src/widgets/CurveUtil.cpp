#include "widgets/CurveUtil.h"

#include "engine/app/Random.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace vistoro {

using engine::Vector3;

namespace {

Vector3 CurvePoint(const CurveUtil::Points& controlPoints, float t)
{
    const int last = static_cast<int>(controlPoints.size()) - 1;
    Vector3 point;
    float ways = 1; // how many ways there are to choose j out of `last`
    for (int j = 0; j <= last; ++j) {
        const auto power = [](float base, int exponent) { return std::pow(base, static_cast<float>(exponent)); };
        point += controlPoints[static_cast<std::size_t>(j)] * (ways * power(t, j) * power(1 - t, last - j));
        ways = ways * static_cast<float>(last - j) / static_cast<float>(j + 1);
    }
    return point;
}

} // namespace

CurveUtil::Points CurveUtil::GetBezierPoints(const Points& controlPoints, int pointCount, Points resultPoints)
{
    resultPoints.resize(std::max(resultPoints.size(), static_cast<std::size_t>(pointCount)));
    for (int i = 0; i < pointCount; ++i) {
        resultPoints[static_cast<std::size_t>(i)]
            = CurvePoint(controlPoints, static_cast<float>(i) / static_cast<float>(pointCount - 1));
    }
    return resultPoints;
}

CurveUtil::Points CurveUtil::GetBezierPoints(const Vector3& startPos, const Vector3& endPos, int pointCount)
{
    const Vector3 way = endPos - startPos;
    return GetBezierPoints({ startPos, startPos + way * Vector3 { 0.75f, -0.75f, 0.5f }, endPos }, pointCount);
}

CurveUtil::Points CurveUtil::GetBezierPoints(
    const Vector3& startPos, const Vector3& endPos, const Points& control, int pointCount)
{
    const Vector3 way = endPos - startPos;
    Points controlPoints { startPos };
    for (const Vector3& inBox : control) {
        controlPoints.push_back(startPos + way * Vector3 { inBox.x + 1, 1 - inBox.y, inBox.z + 1 } / 2);
    }
    controlPoints.push_back(endPos);
    return GetBezierPoints(controlPoints, pointCount);
}

CurveUtil::Points CurveUtil::GetBezierPointsRandom(const Vector3& startPos, const Vector3& endPos, int pointCount)
{
    const auto somewhere = [](float start, float end) {
        const float half = std::abs(start - end) / 2;
        return (start + end) / 2 + engine::Random::Decimal(-half, half);
    };
    Vector3 middle;
    middle.x = somewhere(startPos.x, endPos.x);
    middle.y = somewhere(startPos.y, endPos.y);
    middle.z = somewhere(startPos.z, endPos.z);
    return GetBezierPoints({ startPos, middle, endPos }, pointCount);
}

void CurveUtil::DoParabolaMove(const engine::TweenTarget& trans, const Vector3& src, const Vector3& dst, float angle,
    float time, engine::Action callback)
{
    const float radians = (angle == 90 ? 45 : angle) * std::numbers::pi_v<float> / 180; // 90 never comes back
    const engine::Vector2 chord = dst.XY() - src.XY();
    const float direction = std::atan2(chord.y, chord.x) + radians;
    const float length = chord.Length() / 2 / std::cos(radians);
    const Vector3 middle = src + Vector3 { std::cos(direction), std::sin(direction) } * length;
    engine::MoveWorldPath(trans, GetBezierPoints({ src, middle, dst }), time)
        .SetEase(engine::Ease::InOutSine)
        .OnComplete(std::move(callback));
}

engine::Tween CurveUtil::CurveFly(
    engine::Transform& item, const Vector3& dst, float duration, engine::Action completeCallback, bool flip)
{
    const Vector3 start = item.Position();
    const Vector3 corner = flip ? Vector3 { start.x, dst.y, start.z } : Vector3 { dst.x, start.y, start.z };
    return engine::MoveWorldPath(item, GetBezierPoints({ start, corner, dst }), duration)
        .SetEase(engine::Ease::InSine)
        .OnComplete(std::move(completeCallback));
}

} // namespace vistoro
