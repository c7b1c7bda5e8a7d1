#include "engine/types/Matrix.h"

#include <algorithm>

namespace engine {

namespace {

constexpr float DegreesPerRadian = 57.29577951f;

float Positive(float degrees)
{
    const float turned = std::fmod(degrees, 360.0f);
    const float positive = turned < 0 ? turned + 360.0f : turned;
    return positive >= 360.0f ? 0 : positive;
}

Vector3 Cross(const Vector3& a, const Vector3& b)
{
    return { a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x };
}

float Dot(const Vector3& a, const Vector3& b)
{
    return a.x * b.x + a.y * b.y + a.z * b.z;
}

} // namespace

Matrix Matrix::From(const Vector3& position, const Vector3& degrees, const Vector3& scale)
{
    if (degrees == Vector3()) {
        return { { scale.x, 0, 0 }, { 0, scale.y, 0 }, { 0, 0, scale.z }, position };
    }
    const float ax = degrees.x / DegreesPerRadian, ay = degrees.y / DegreesPerRadian, az = degrees.z / DegreesPerRadian;
    const float sx = std::sin(ax), cx = std::cos(ax), sy = std::sin(ay), cy = std::cos(ay), sz = std::sin(az),
                cz = std::cos(az);
    return {
        Vector3(cy * cz + sy * sx * sz, cx * sz, -sy * cz + cy * sx * sz) * scale.x,
        Vector3(-cy * sz + sy * sx * cz, cx * cz, sy * sz + cy * sx * cz) * scale.y,
        Vector3(sy * cx, -sx, cy * cx) * scale.z,
        position,
    };
}

Vector3 Matrix::Angles() const
{
    const Vector3 length = Scale();
    if (length.x == 0 || length.y == 0 || length.z == 0) {
        return {};
    }
    // A mirrored space has no pure rotation; the mirroring is blamed on x.
    const float mirror = Dot(Cross(x, y), z) < 0 ? -1.0f : 1.0f;
    const Vector3 ux = x / (length.x * mirror), uy = y / length.y, uz = z / length.z;
    const float sinX = std::clamp(-uz.y, -1.0f, 1.0f);
    const float ax = std::asin(sinX);
    const bool isUpright = std::abs(sinX) < 0.99999f;
    const float ay = isUpright ? std::atan2(uz.x, uz.z) : std::atan2(-ux.z, ux.x);
    const float az = isUpright ? std::atan2(ux.y, uy.y) : 0;
    return { Positive(ax * DegreesPerRadian), Positive(ay * DegreesPerRadian), Positive(az * DegreesPerRadian) };
}

Matrix Matrix::Inverse() const
{
    const float determinant = Dot(Cross(x, y), z);
    Matrix inverse;
    if (determinant != 0) {
        const Vector3 rx = Cross(y, z) / determinant, ry = Cross(z, x) / determinant, rz = Cross(x, y) / determinant;
        inverse.x = { rx.x, ry.x, rz.x };
        inverse.y = { rx.y, ry.y, rz.y };
        inverse.z = { rx.z, ry.z, rz.z };
    } else {
        const auto back = [](const Vector3& axis) {
            const float square = Dot(axis, axis);
            return square == 0 ? Vector3() : axis / square;
        };
        const Vector3 rx = back(x), ry = back(y), rz = back(z);
        inverse.x = { rx.x, ry.x, rz.x };
        inverse.y = { rx.y, ry.y, rz.y };
        inverse.z = { rx.z, ry.z, rz.z };
    }
    inverse.origin = -inverse.Direction(origin);
    return inverse;
}

} // namespace engine
