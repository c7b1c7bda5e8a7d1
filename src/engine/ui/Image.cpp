#include "engine/ui/Image.h"

#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <numbers>

namespace engine {

namespace {

/// A stretch of the image along one axis, and the texture that covers it.
struct Span {
    float start = 0, end = 0;
    float textureStart = 0, textureEnd = 0;
};

struct AxisLayout {
    float start = 0, length = 0; // of the image, in units
    float lowBorder = 0, highBorder = 0; // in units
    float textureStart = 0, textureLength = 0; // from the low side on; negative where the texture runs the other way
    float spriteLength = 0; // in units
    bool isTiled = false;
};

/// How much of an axis is shown.
struct Fill {
    float amount = 1;
    bool fromLowSide = true;
};

/// Keeps what lies between two places.
void CutTo(std::vector<Span>& spans, float low, float high)
{
    for (Span& span : spans) {
        const auto textureAt = [whole = span](float place) {
            return whole.textureStart
                + (whole.textureEnd - whole.textureStart) * (place - whole.start) / (whole.end - whole.start);
        };
        const float from = std::max(span.start, low), to = std::min(span.end, high);
        span = { from, to, textureAt(from), textureAt(to) };
    }
    std::erase_if(spans, [](const Span& span) { return span.end <= span.start; });
}

/// Both borders and the middle in between, which may be repeated.
std::vector<Span> Divide(AxisLayout axis, const Fill& fill)
{
    const float borders = axis.lowBorder + axis.highBorder;
    const float filled = axis.length * fill.amount;
    const float fillStart = fill.fromLowSide ? axis.start : axis.start + axis.length - filled;
    const bool keepsItsEnds = borders > 0 && !axis.isTiled;
    if (keepsItsEnds) { // a bar gets shorter and stays round, where a picture is cut
        axis.start = fillStart;
        axis.length = filled;
    }
    const float perUnit = axis.spriteLength > 0 ? axis.textureLength / axis.spriteLength : 0;
    // An image smaller than its borders squeezes them.
    const float squeeze = borders > axis.length && borders > 0 ? std::max(axis.length, 0.0f) / borders : 1;
    const float end = axis.start + axis.length, textureEnd = axis.textureStart + axis.textureLength;
    const Span low { axis.start, axis.start + axis.lowBorder * squeeze, axis.textureStart,
        axis.textureStart + axis.lowBorder * perUnit };
    const Span high { end - axis.highBorder * squeeze, end, textureEnd - axis.highBorder * perUnit, textureEnd };
    // Where there is little room between them, only the middle of the middle is shown: pressed together, it
    // would be drawn from a coarser picture, with edges that stand out.
    const float room = high.start - low.end, middleLength = axis.spriteLength - borders;
    const float cut = keepsItsEnds && room < middleLength ? (middleLength - std::max(room, 0.0f)) / 2 * perUnit : 0;
    const Span middle { low.end, high.start, low.textureEnd + cut, high.textureStart - cut };

    std::vector<Span> spans { low };
    constexpr float MostTiles = 100;
    const float length = middle.end - middle.start;
    const float tile = std::max(axis.spriteLength - borders, length / MostTiles);
    if (axis.isTiled && tile > 0) {
        for (float place = middle.start; place < middle.end; place += tile) {
            const float part = std::min(1.0f, (middle.end - place) / tile);
            spans.push_back({ place, place + tile * part, middle.textureStart,
                middle.textureStart + (middle.textureEnd - middle.textureStart) * part });
        }
    } else {
        spans.push_back(middle);
    }
    spans.push_back(high);
    std::erase_if(spans, [](const Span& span) { return span.end <= span.start; });
    if (!keepsItsEnds && fill.amount < 1) {
        CutTo(spans, fillStart, fillStart + filled);
    }
    return spans;
}

Vertex Between(const Vertex& from, const Vertex& to, float part)
{
    const auto mix = [part](float a, float b) { return a + (b - a) * part; };
    Vertex mixed = from; // the colour is the same all over an image
    mixed.x = mix(from.x, to.x), mixed.y = mix(from.y, to.y);
    mixed.u = mix(from.u, to.u), mixed.v = mix(from.v, to.v);
    return mixed;
}

/// What of a polygon lies to the left of a line through `center`.
std::vector<Vertex> CutOff(const std::vector<Vertex>& polygon, Vector2 center, Vector2 direction)
{
    const auto side = [&](const Vertex& corner) {
        return direction.x * (corner.y - center.y) - direction.y * (corner.x - center.x);
    };
    std::vector<Vertex> kept;
    for (std::size_t i = 0; i < polygon.size(); ++i) {
        const Vertex &from = polygon[i], &to = polygon[(i + 1) % polygon.size()];
        const float fromSide = side(from), toSide = side(to);
        if (fromSide >= 0) {
            kept.push_back(from);
        }
        if ((fromSide > 0 && toSide < 0) || (fromSide < 0 && toSide > 0)) {
            kept.push_back(Between(from, to, fromSide / (fromSide - toSide)));
        }
    }
    return kept;
}

/// Adds a polygon without dents as quads; the last one may have two corners in one place.
void AddPolygon(Mesh& mesh, const Ref<Texture>& texture, const std::vector<Vertex>& polygon)
{
    for (std::size_t i = 1; i + 1 < polygon.size(); i += 2) {
        const Vertex& last = polygon[std::min(i + 2, polygon.size() - 1)];
        mesh.AddQuad(texture, std::array { polygon[0], polygon[i], polygon[i + 1], last });
    }
}

float AngleOf(Side side)
{
    constexpr float Quarter = std::numbers::pi_v<float> / 2;
    switch (side) {
    case Side::Left:
        return 2 * Quarter;
    case Side::Bottom:
        return 3 * Quarter;
    case Side::Right:
        return 0;
    case Side::Top:
        break;
    }
    return Quarter;
}

/// Keeps what a clock's hand has passed on its way around the centre.
Mesh CutRadially(const Mesh& whole, Vector2 center, Side start, bool clockwise, float amount)
{
    constexpr float Quarter = std::numbers::pi_v<float> / 2;
    const auto direction = [](float angle) { return Vector2 { std::cos(angle), std::sin(angle) }; };
    const float turn = (clockwise ? -4 : 4) * Quarter * amount;
    Mesh cut;
    for (const Mesh::Part& part : whole.parts) {
        for (int i = part.firstCorner; i < part.firstCorner + part.cornerCount; i += 4) {
            const std::vector<Vertex> quad(whole.corners.begin() + i, whole.corners.begin() + i + 4);
            // Cuts along two lines need a sector below half a turn, so it goes by quarters.
            for (float passed = 0; passed < std::abs(turn); passed += Quarter) {
                const float next = std::min(passed + Quarter, std::abs(turn));
                const float a = AngleOf(start) + std::copysign(passed, turn),
                            b = AngleOf(start) + std::copysign(next, turn);
                AddPolygon(cut, part.texture,
                    CutOff(CutOff(quad, center, direction(std::min(a, b))), center, -direction(std::max(a, b))));
            }
        }
    }
    return cut;
}

/// The largest rectangle of this shape inside `area`, at the pivot's side of it.
Rect FitInside(const Rect& area, Vector2 shape, Vector2 pivot)
{
    const float scale = std::min(area.width / shape.x, area.height / shape.y);
    const Vector2 size = shape * scale, rest = area.Size() - size;
    return { area.x + rest.x * pivot.x, area.y + rest.y * pivot.y, size.x, size.y };
}

Vector2 SizeInUnits(const Sprite& sprite)
{
    return sprite.Size() * Canvas::PixelsPerUnit;
}

} // namespace

void Image::Describe(Type<Image>& type)
{
    type.Base<Graphic>();
    type.Field("sprite", &Image::sprite);
    type.Field("overrideSprite", &Image::overrideSprite);
    type.Field("tiled", &Image::tiled);
    type.Field("preservesAspect", &Image::preservesAspect);
    type.Field("fillMethod", &Image::fillMethod);
    type.Field("fillStart", &Image::fillStart);
    type.Field("fillsClockwise", &Image::fillsClockwise);
    type.Field("fillAmount", &Image::fillAmount);
}

void Image::SetSprite(Ref<Sprite> value)
{
    sprite = std::move(value);
    MarkChanged();
    MarkSizeChanged();
}

void Image::SetOverrideSprite(Ref<Sprite> value)
{
    overrideSprite = std::move(value);
    MarkChanged();
    MarkSizeChanged();
}

void Image::SetFillAmount(float value)
{
    value = std::clamp(value, 0.0f, 1.0f);
    if (value != fillAmount) {
        fillAmount = value;
        MarkChanged();
    }
}

void Image::SetFill(FillMethod method, Side start, bool clockwise)
{
    fillMethod = method;
    fillStart = start;
    fillsClockwise = clockwise;
    MarkChanged();
}

void Image::SetNativeSize()
{
    if (ActiveSprite()) {
        const Vector2 size = PreferredSize();
        GetRectTransform().SetWidth(size.x);
        GetRectTransform().SetHeight(size.y);
    }
}

Vector2 Image::PreferredSize() const
{
    return ActiveSprite() ? SizeInUnits(*ActiveSprite()) : Vector2();
}

void Image::BuildMesh(Mesh& mesh)
{
    const Ref<Sprite>& shown = ActiveSprite();
    const bool isPlain = shown.Identity() == nullptr;
    if (!isPlain && (!shown || !shown->GetTexture())) {
        return; // its picture is gone
    }
    const Ref<Texture>& texture = isPlain ? Texture::White() : shown->GetTexture();
    const Rect uv = isPlain ? Rect { 0, 0, 1, 1 } : shown->Uv();
    const Vector4 border = isPlain ? Vector4() : shown->Border();
    const Vector2 size = isPlain ? Vector2() : SizeInUnits(*shown);
    const float unitsPerPixel = isPlain ? 0 : Canvas::PixelsPerUnit / shown->PixelsPerUnit();
    const RectTransform& rect = GetRectTransform();
    const Rect area =
        preservesAspect && size.x > 0 && size.y > 0 ? FitInside(rect.GetRect(), size, rect.Pivot()) : rect.GetRect();

    const Fill across = fillMethod == FillMethod::Horizontal ? Fill { fillAmount, fillStart != Side::Right } : Fill();
    const Fill upwards = fillMethod == FillMethod::Vertical ? Fill { fillAmount, fillStart != Side::Top } : Fill();
    const std::vector<Span> columns = Divide(
        { area.x, area.width, border.x * unitsPerPixel, border.z * unitsPerPixel, uv.x, uv.width, size.x, tiled },
        across);
    const std::vector<Span> rows = Divide({ area.y, area.height, border.y * unitsPerPixel, border.w * unitsPerPixel,
                                              uv.Top(), -uv.height, size.y, tiled }, // textures count from the top
        upwards);
    for (const Span& row : rows) {
        for (const Span& column : columns) {
            mesh.AddQuad(texture, { column.start, row.start, column.end - column.start, row.end - row.start },
                { column.textureStart, row.textureEnd, column.textureEnd - column.textureStart,
                    row.textureStart - row.textureEnd },
                color);
        }
    }
    if (fillMethod == FillMethod::Radial && fillAmount < 1) {
        mesh = CutRadially(mesh, area.Center(), fillStart, fillsClockwise, fillAmount);
    }
}

} // namespace engine
