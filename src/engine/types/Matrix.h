#pragma once

#include "engine/types/Vector.h"

namespace engine {

/// Where a space lies in another one: three axes and an origin.
struct Matrix {
    Vector3 x { 1, 0, 0 }, y { 0, 1, 0 }, z { 0, 0, 1 };
    Vector3 origin;

    Vector3 Point(const Vector3& p) const { return Direction(p) + origin; }
    Vector3 Direction(const Vector3& d) const { return x * d.x + y * d.y + z * d.z; }
    Matrix operator*(const Matrix& inner) const
    {
        return { Direction(inner.x), Direction(inner.y), Direction(inner.z), Point(inner.origin) };
    }
    /// What the flat plane z = 0 looks like from the front.
    Affine Flat() const { return { x.x, x.y, y.x, y.y, origin.x, origin.y }; }
    /// The way back. A space squashed flat on an axis maps that axis to 0.
    Matrix Inverse() const;
    /// Angles in degrees, turned about z, then x, then y.
    static Matrix From(const Vector3& position, const Vector3& degrees, const Vector3& scale);
    /// The angles that `From` was given, as values from 0 to 360.
    Vector3 Angles() const;
    Vector3 Scale() const { return { x.Length(), y.Length(), z.Length() }; }
};

} // namespace engine
