#pragma once

#include <cmath>
#include <cstdint>

namespace engine {

struct Vector2 {
    float x = 0, y = 0;

    bool operator==(const Vector2&) const = default;
    Vector2 operator+(Vector2 o) const { return { x + o.x, y + o.y }; }
    Vector2 operator-(Vector2 o) const { return { x - o.x, y - o.y }; }
    Vector2 operator-() const { return { -x, -y }; }
    Vector2 operator*(float f) const { return { x * f, y * f }; }
    Vector2 operator*(Vector2 o) const { return { x * o.x, y * o.y }; }
    Vector2 operator/(float f) const { return { x / f, y / f }; }
    Vector2& operator+=(Vector2 o) { return *this = *this + o; }
    Vector2& operator-=(Vector2 o) { return *this = *this - o; }
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vector3 {
    float x = 0, y = 0, z = 0;

    Vector3() = default;
    Vector3(float x, float y, float z = 0) : x(x), y(y), z(z) { }
    Vector3(Vector2 v, float z = 0) : x(v.x), y(v.y), z(z) { }

    bool operator==(const Vector3&) const = default;
    Vector3 operator+(const Vector3& o) const { return { x + o.x, y + o.y, z + o.z }; }
    Vector3 operator-(const Vector3& o) const { return { x - o.x, y - o.y, z - o.z }; }
    Vector3 operator-() const { return { -x, -y, -z }; }
    Vector3 operator*(float f) const { return { x * f, y * f, z * f }; }
    Vector3 operator*(const Vector3& o) const { return { x * o.x, y * o.y, z * o.z }; }
    Vector3 operator/(float f) const { return { x / f, y / f, z / f }; }
    Vector3& operator+=(const Vector3& o) { return *this = *this + o; }
    Vector3& operator-=(const Vector3& o) { return *this = *this - o; }
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vector2 XY() const { return { x, y }; }
};

struct Vector4 {
    float x = 0, y = 0, z = 0, w = 0;

    bool operator==(const Vector4&) const = default;
};

/// Red, green, blue and alpha from 0 to 1.
struct Color {
    float r = 1, g = 1, b = 1, a = 1;

    bool operator==(const Color&) const = default;
    Color operator*(const Color& o) const { return { r * o.r, g * o.g, b * o.b, a * o.a }; }
    Color WithAlpha(float alpha) const { return { r, g, b, alpha }; }
};

/// An axis-aligned rectangle: its lower left corner and its size.
struct Rect {
    float x = 0, y = 0, width = 0, height = 0;

    bool operator==(const Rect&) const = default;
    float Right() const { return x + width; }
    float Top() const { return y + height; }
    Vector2 Position() const { return { x, y }; }
    Vector2 Size() const { return { width, height }; }
    Vector2 Center() const { return { x + width / 2, y + height / 2 }; }
    bool Contains(Vector2 p) const { return p.x >= x && p.x <= Right() && p.y >= y && p.y <= Top(); }
    bool Overlaps(const Rect& o) const { return x < o.Right() && o.x < Right() && y < o.Top() && o.y < Top(); }
    /// What both cover; without width or height when they do not meet.
    Rect Intersection(const Rect& o) const
    {
        const float left = std::fmax(x, o.x), bottom = std::fmax(y, o.y);
        return { left, bottom, std::fmax(std::fmin(Right(), o.Right()) - left, 0.0f),
            std::fmax(std::fmin(Top(), o.Top()) - bottom, 0.0f) };
    }
};

/// A 2 x 3 matrix: how a flat local space lies in another one. Turns about the
/// x and y axes are folded in, since all drawing is orthographic.
struct Affine {
    float xx = 1, xy = 0, yx = 0, yy = 1; ///< columns: (xx, xy) is where the x axis goes
    float tx = 0, ty = 0;

    bool operator==(const Affine&) const = default;
    Vector2 Apply(Vector2 p) const { return { xx * p.x + yx * p.y + tx, xy * p.x + yy * p.y + ty }; }
    Affine operator*(const Affine& inner) const
    {
        return { xx * inner.xx + yx * inner.xy, xy * inner.xx + yy * inner.xy, xx * inner.yx + yx * inner.yy,
            xy * inner.yx + yy * inner.yy, xx * inner.tx + yx * inner.ty + tx, xy * inner.tx + yy * inner.ty + ty };
    }
    /// The way back; the identity's translation only when the space is squashed flat.
    Affine Inverse() const
    {
        const float d = xx * yy - yx * xy;
        if (d == 0) {
            return { 1, 0, 0, 1, -tx, -ty };
        }
        return { yy / d, -xy / d, -yx / d, xx / d, (yx * ty - yy * tx) / d, (xy * tx - xx * ty) / d };
    }
};

} // namespace engine
