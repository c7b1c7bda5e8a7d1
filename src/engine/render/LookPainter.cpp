#include "engine/render/LookPainter.h"

#include "engine/render/Camera.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

std::vector<Vertex> Faded(std::span<const Vertex> corners, float alpha)
{
    std::vector<Vertex> faded(corners.begin(), corners.end());
    for (Vertex& corner : faded) {
        corner.a = static_cast<std::uint8_t>(static_cast<float>(corner.a) * std::clamp(alpha, 0.0f, 1.0f) + 0.5f);
    }
    return faded;
}

/// A corner, and where it lies when the hole is the circle of radius 1 around (0, 0).
struct HoleCorner {
    Vertex vertex;
    Vector2 place;
};
using Polygon = std::vector<HoleCorner>;

float Dot(Vector2 a, Vector2 b)
{
    return a.x * b.x + a.y * b.y;
}

HoleCorner Between(const HoleCorner& from, const HoleCorner& to, float part)
{
    const auto mix = [part](auto a, auto b) {
        return static_cast<float>(a) + (static_cast<float>(b) - static_cast<float>(a)) * part;
    };
    const auto mixByte = [&](std::uint8_t a, std::uint8_t b) { return static_cast<std::uint8_t>(mix(a, b) + 0.5f); };
    const Vertex &a = from.vertex, &b = to.vertex;
    return { { mix(a.x, b.x), mix(a.y, b.y), mixByte(a.r, b.r), mixByte(a.g, b.g), mixByte(a.b, b.b), mixByte(a.a, b.a),
                 mix(a.u, b.u), mix(a.v, b.v) },
        from.place + (to.place - from.place) * part };
}

/// What of the polygon lies at least `distance` along the direction.
Polygon CutOff(const Polygon& polygon, Vector2 direction, float distance)
{
    Polygon kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const HoleCorner &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        const float fromSide = Dot(from.place, direction) - distance, toSide = Dot(to.place, direction) - distance;
        if (fromSide >= 0) {
            kept.push_back(from);
        }
        if ((fromSide >= 0) != (toSide >= 0)) {
            kept.push_back(Between(from, to, fromSide / (fromSide - toSide)));
        }
    }
    return kept;
}

/// Cuts the round hole into one quad, slice by slice like a cake. Each slice keeps
/// what lies outside the circle, and a thin edge inside it that fades out.
class HolePuncher {
public:
    HolePuncher(const Affine& circleToScreen, float edge) : screenToCircle(circleToScreen.Inverse()), edge(edge) { }

    void Add(std::span<const Vertex> quad)
    {
        Polygon polygon;
        for (const Vertex& corner : quad) {
            polygon.push_back({ corner, screenToCircle.Apply({ corner.x, corner.y }) });
        }
        for (const Vector2 side : { Vector2 { 1, 0 }, Vector2 { -1, 0 }, Vector2 { 0, 1 }, Vector2 { 0, -1 } }) {
            if (std::ranges::all_of(polygon, [&](const HoleCorner& corner) { return Dot(corner.place, side) >= 1; })) {
                AddFan(polygon);
                return;
            }
        }
        constexpr int Slices = 96;
        constexpr float Angle = 2 * std::numbers::pi_v<float> / Slices;
        const float chord = std::cos(Angle / 2); // distance of the slice's straight outer edge
        for (int i = 0; i < Slices; ++i) {
            const float from = Angle * static_cast<float>(i), to = Angle * static_cast<float>((i + 1) % Slices);
            const Vector2 middle { std::cos(from + Angle / 2), std::sin(from + Angle / 2) };
            const Polygon slice =
                CutOff(CutOff(polygon, { -std::sin(from), std::cos(from) }, 0), { std::sin(to), -std::cos(to) }, 0);
            AddFan(CutOff(slice, middle, chord));
            Polygon rim = CutOff(CutOff(slice, -middle, -chord), middle, chord * (1 - edge));
            for (HoleCorner& corner : rim) {
                const float depth = (1 - Dot(corner.place, middle) / chord) / edge;
                corner.vertex.a = static_cast<std::uint8_t>(
                    static_cast<float>(corner.vertex.a) * std::clamp(1 - depth, 0.0f, 1.0f) + 0.5f);
            }
            AddFan(rim);
        }
    }

    std::vector<Vertex> corners;
    std::vector<int> indices;

private:
    void AddFan(const Polygon& polygon)
    {
        const int first = static_cast<int>(corners.size());
        for (const HoleCorner& corner : polygon) {
            corners.push_back(corner.vertex);
        }
        for (int i = 2; i < static_cast<int>(polygon.size()); ++i) {
            indices.insert(indices.end(), { first, first + i - 1, first + i });
        }
    }

    Affine screenToCircle;
    float edge; // as a part of the radius
};

void DrawSpotlight(
    const Look& look, const Ref<Texture>& texture, std::span<const Vertex> corners, const Affine& ownToScreen)
{
    constexpr float SoftPart = 0.03f, ThinnestEdge = 1.5f; // of the radius; pixels
    const float radius = look.GetFloat("_Slider");
    const Vector4 center = look.GetVector("_Center");
    const Affine unitsToScreen = look.countsInWorldUnits ? Camera::Interface()->ToScreen() : ownToScreen;
    const Affine circleToScreen = unitsToScreen * Affine { radius, 0, 0, radius, center.x, center.y };
    const float pixels = Vector2 { circleToScreen.xx, circleToScreen.xy }.Length();
    if (radius <= 0 || pixels < ThinnestEdge) {
        Painter::Quads(texture, corners);
        return;
    }
    HolePuncher puncher(circleToScreen, std::max(SoftPart, ThinnestEdge / pixels));
    for (std::size_t i = 0; i + 4 <= corners.size(); i += 4) {
        puncher.Add(corners.subspan(i, 4));
    }
    Painter::Triangles(texture, puncher.corners, puncher.indices);
}

} // namespace

void LookPainter::Quads(
    const Ref<Look>& look, const Ref<Texture>& texture, std::span<const Vertex> corners, const Affine& ownToScreen)
{
    const std::string_view kind = look ? std::string_view(look->Kind()) : std::string_view();
    if (kind == "Custom/UIGray") {
        Painter::Quads(texture, corners, 1);
    } else if (kind == "GrayPicture") {
        Painter::Quads(texture, corners, 1 - std::clamp(look->GetFloat("_Gray"), 0.0f, 1.0f));
    } else if (kind == "Spotlight") {
        DrawSpotlight(*look, texture, corners, ownToScreen);
    } else if (kind == "FadingParticles") {
        Painter::Quads(texture, Faded(corners, look->GetFloat("_A", 1)));
    } else {
        Painter::Quads(texture, corners);
    }
}

} // namespace engine
