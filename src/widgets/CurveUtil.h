#pragma once

#include "engine/anim/Tween.h"

#include <vector>

namespace vistoro {

/// The ways that things fly: a few points that bend the way become a list of points on
/// it, which a path tween follows.
class CurveUtil {
public:
    using Points = std::vector<engine::Vector3>;
    static constexpr int PointCount = 10; ///< enough for a smooth flight

    /// Points on the Bezier curve, from the first control point to the last one. They go
    /// into `resultPoints` when it has room for them: move it in to use its memory again.
    static Points GetBezierPoints(
        const Points& controlPoints, int pointCount = PointCount, Points resultPoints = {});
    /// A swing that first dips away from the goal's height.
    static Points GetBezierPoints(
        const engine::Vector3& startPos, const engine::Vector3& endPos, int pointCount = PointCount);
    /// `control` is given in the box between start and end: x from -1 (start) to 1 (end),
    /// but y from 1 (start) to -1 (end). One list serves flights of every length.
    static Points GetBezierPoints(const engine::Vector3& startPos, const engine::Vector3& endPos,
        const Points& control, int pointCount = PointCount);
    /// Every call bends it another way.
    static Points GetBezierPointsRandom(
        const engine::Vector3& startPos, const engine::Vector3& endPos, int pointCount = PointCount);

    /// Throws the target from `src` to `dst`, at first this many degrees off the straight line.
    static void DoParabolaMove(const engine::TweenTarget& trans, const engine::Vector3& src,
        const engine::Vector3& dst, float angle, float time, engine::Action callback = {});
    /// Flies around a corner: sideways first, or with `flip` upwards first.
    static engine::Tween CurveFly(engine::Transform& item, const engine::Vector3& dst, float duration,
        engine::Action completeCallback = {}, bool flip = false);
};

} // namespace vistoro
