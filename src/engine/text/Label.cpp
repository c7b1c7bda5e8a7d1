#include "engine/text/Label.h"

#include "engine/render/Camera.h"
#include "engine/render/Screen.h"
#include "engine/text/GlyphPages.h"
#include "engine/types/Type.h"
#include "engine/ui/Theme.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr float Tolerance = 0.05f;

float Fraction(float value)
{
    return value - std::floor(value);
}

std::uint16_t Quarters(float pixels)
{
    return static_cast<std::uint16_t>(std::clamp(std::lround(pixels * 4), 0l, 0xffffl));
}

} // namespace

void TextOutline::Describe(Type<TextOutline>& type)
{
    type.Field("color", &TextOutline::color);
    type.Field("width", &TextOutline::width);
}

void Label::Describe(Type<Label>& type)
{
    type.Base<Graphic>();
    type.Property("text", &Label::Text, &Label::SetText);
    type.Property("style", &Label::Style, &Label::SetStyle);
    // After the style, so that it holds over the style's colour.
    type.Property("color", &Label::GetColor, &Label::SetColor);
    type.Property("font", &Label::FontName, &Label::SetFontName);
    type.Property("size", &Label::FontSize, &Label::SetFontSize);
    type.Property("outline", &Label::Outline, &Label::SetOutline);
    type.Property("lineSpacing", &Label::LineSpacing, &Label::SetLineSpacing);
    type.Field("alignment", &Label::alignment);
    type.Field("verticalAlignment", &Label::verticalAlignment);
    type.Field("wraps", &Label::wraps);
    type.Field("cut", &Label::isCut);
    type.Field("tags", &Label::hasTags);
    type.Field("bestFit", &Label::bestFit);
    type.Field("smallestSize", &Label::smallestSize);
    type.Field("largestSize", &Label::largestSize);
}

// What a text looks like.

template <class T> void Label::Change(T& field, T value)
{
    if (field != value) {
        field = std::move(value);
        ForgetLayout();
    }
}

void Label::ForgetLayout()
{
    layout.reset();
    MarkChanged();
    MarkSizeChanged();
}

void Label::SetText(std::string value)
{
    if (text != value) {
        text = std::move(value);
        shaped.reset();
        ForgetLayout();
    }
}

void Label::SetStyle(std::string name)
{
    style = std::move(name);
    const Json& data = Theme::TextStyle(style);
    const auto color = [](const Json& value, const Color& missing) {
        return value.IsText() ? FindTextColor(value.ToText()).value_or(missing) : missing;
    };
    const auto number = [](const Json& value, float missing) {
        return value.IsNumber() ? static_cast<float>(value.ToNumber()) : missing;
    };
    if (!data.IsObject()) {
        return;
    }
    SetFontName(data["font"].IsText() ? data["font"].ToText() : font);
    SetFontSize(number(data["size"], fontSize));
    SetColor(color(data["color"], GetColor()));
    SetLineSpacing(number(data["lineSpacing"], 1));
    const Json& line = data["outline"];
    SetOutline({ color(line["color"], TextOutline().color), number(line["width"], 0) });
}

void Label::SetFontName(std::string value)
{
    if (font != value) {
        font = std::move(value);
        shaped.reset();
        ForgetLayout();
    }
}

void Label::SetHasTags(bool value)
{
    if (hasTags != value) {
        hasTags = value;
        shaped.reset();
        ForgetLayout();
    }
}

void Label::SetFontSize(float value)
{
    Change(fontSize, value);
}
void Label::SetOutline(TextOutline value)
{
    Change(outline, value);
}
void Label::SetLineSpacing(float value)
{
    Change(lineSpacing, value);
}
void Label::SetAlignment(TextAlignment value)
{
    Change(alignment, value);
}
void Label::SetWraps(bool value)
{
    Change(wraps, value);
}
void Label::SetCut(bool value)
{
    Change(isCut, value);
}
void Label::SetBestFit(bool value)
{
    Change(bestFit, value);
}
void Label::SetBestFitSizes(float smallest, float largest)
{
    Change(smallestSize, smallest);
    Change(largestSize, largest);
}

// Measuring.

const ShapedText& Label::Shaped() const
{
    if (!shaped) {
        shaped = ShapedText::Make(text, hasTags, font);
    }
    return *shaped;
}

LayoutWish Label::WishFor(float size, float width) const
{
    const float shrinking = fontSize > 0 ? std::min(1.0f, size / fontSize) : 1;
    return { size, shrinking, wraps ? width : 0, lineSpacing };
}

Vector2 Label::PreferredSize() const
{
    const float width = TextLayout::Make(Shaped(), WishFor(fontSize, 0)).size.x;
    return { std::ceil(width), PreferredHeight(GetRectTransform().Size().x) };
}

float Label::PreferredHeight(float width) const
{
    return TextLayout::Make(Shaped(), WishFor(fontSize, width)).size.y;
}

float Label::FindBestSize(Vector2 room) const
{
    const auto fits = [&](float size) {
        const TextLayout tried = TextLayout::Make(Shaped(), WishFor(size, room.x));
        return !tried.hasBrokenWord && tried.size.x <= room.x + Tolerance && tried.size.y <= room.y + Tolerance;
    };
    float low = smallestSize, high = largestSize > 0 ? largestSize : fontSize;
    if (high <= low || fits(high)) {
        return high;
    }
    while (high - low > 1) { // whole sizes; `low` fits or is the last resort
        const float middle = std::floor((low + high) / 2);
        (fits(middle) ? low : high) = middle;
    }
    return low;
}

const TextLayout& Label::Layout() const
{
    const Vector2 room = GetRectTransform().Size();
    if (!layout || room != layoutRoom) {
        shownSize = bestFit ? FindBestSize(room) : fontSize;
        LayoutWish wish = WishFor(shownSize, room.x);
        wish.isBalanced = alignment == TextAlignment::Center;
        layout = TextLayout::Make(Shaped(), wish);
        layoutRoom = room;
    }
    return *layout;
}

float Label::ShownFontSize() const
{
    Layout();
    return shownSize;
}

// Placing. Layouts go down from 0, rectangles have y up.

std::size_t Label::ShownLines() const
{
    const std::vector<TextLayout::Line>& lines = Layout().lines;
    std::size_t shown = lines.size();
    while (isCut && shown > 1 && lines[shown - 1].top + lines[shown - 1].height > layoutRoom.y + Tolerance) {
        --shown;
    }
    return shown;
}

float Label::FirstTop() const
{
    const TextLayout::Line& last = Layout().lines[ShownLines() - 1];
    const Rect area = GetRectTransform().GetRect();
    const float spare = area.height - last.top - last.height;
    switch (verticalAlignment) {
    case TextPlace::Top:
        return area.Top();
    case TextPlace::Middle:
        return area.Top() - spare / 2;
    case TextPlace::Bottom:
        return area.Top() - spare;
    }
    return area.Top();
}

float Label::LeftOf(const TextLayout::Line& line) const
{
    const Rect area = GetRectTransform().GetRect();
    const float spare = area.width - line.width;
    const float share = alignment == TextAlignment::Left ? 0 : alignment == TextAlignment::Center ? 0.5f : 1;
    return area.x + spare * share - line.left;
}

template <class Visit> void Label::VisitGlyphs(const Visit& visit) const
{
    const TextLayout& laidOut = Layout();
    const ShapedText& signs = Shaped();
    const LayoutWish wish = WishFor(shownSize, 0);
    const float top = FirstTop();
    const std::size_t shown = ShownLines();
    for (std::size_t number = 0; number < shown; ++number) {
        const TextLayout::Line& line = laidOut.lines[number];
        Vector2 pen { LeftOf(line), top - line.baseline };
        for (std::size_t i = line.firstGlyph; i < line.endGlyph; ++i) {
            const ShapedGlyph& glyph = signs.glyphs[i];
            const auto letter = static_cast<std::size_t>(glyph.letter);
            const float size = TextLayout::SizeAt(signs, letter, wish);
            visit(PlacedGlyph { glyph, signs.text.StyleAt(letter), pen, size, static_cast<int>(number) });
            pen.x += glyph.advance * size;
        }
    }
}

std::vector<Vector2> Label::PlaceCorners() const
{
    std::vector<Vector2> corners;
    const float middle = Shaped().capHeight * ShownFontSize() / 2;
    VisitGlyphs([&](const PlacedGlyph& placed) {
        if (placed.glyph.font < 0) {
            corners.push_back(placed.pen + Vector2 { 0, middle - placed.size / 2 });
        }
    });
    return corners;
}

std::vector<Label::LetterPlace> Label::LetterPlaces() const
{
    const std::u32string& letters = Shaped().text.letters;
    const TextLayout& laidOut = Layout();
    const float top = FirstTop();
    std::vector<LetterPlace> places(letters.size() + 1);
    for (std::size_t number = 0; number < laidOut.lines.size(); ++number) {
        // At first every letter stands at the line's end, where line breaks stay.
        const TextLayout::Line& line = laidOut.lines[number];
        const float end = LeftOf(line) + line.left + line.width;
        const LetterPlace atEnd { end, end, top - line.top - line.height, top - line.top, static_cast<int>(number) };
        const bool endsText = line.endLetter == letters.size() || letters[line.endLetter] == U'\n';
        std::fill(places.begin() + static_cast<std::ptrdiff_t>(line.firstLetter),
            places.begin() + static_cast<std::ptrdiff_t>(line.endLetter + endsText), atEnd);
    }
    VisitGlyphs([&](const PlacedGlyph& placed) {
        LetterPlace& place = places[static_cast<std::size_t>(placed.glyph.letter)];
        const float right = placed.pen.x + placed.glyph.advance * placed.size;
        place.left = std::min(place.left, placed.pen.x);
        place.right = std::max(place.left, right);
    });
    return places;
}

// Drawing.

bool Label::PixelGrid::IsNear(const PixelGrid& other) const
{
    constexpr float Unseen = 1.0f / 16; // of a pixel
    const auto isSamePlace = [](float a, float b) {
        const float distance = std::abs(Fraction(a) - Fraction(b));
        return std::min(distance, 1 - distance) < Unseen;
    };
    return std::abs(perUnit - other.perUnit) <= perUnit / 500 && isSamePlace(offset.x, other.offset.x)
        && isSamePlace(offset.y, other.offset.y);
}

/// A label that moves or grows is drawn for its usual size, so that no letter is
/// drawn anew in every step of an animation.
Label::PixelGrid Label::FindGrid(bool isAtRest) const
{
    const float usual = static_cast<float>(Screen::Width()) / 1080;
    const Affine place = Camera::Interface()->ToScreen() * GetTransform().LocalToWorld().Flat();
    const float scale = std::hypot(place.xx, place.xy);
    const bool isUpright = place.xx > 0 && place.yy > 0 && std::abs(place.xy) + std::abs(place.yx) < scale / 1000;
    const bool isUsual = std::abs(scale - usual) <= usual / 500;
    if (scale <= 0 || (!isAtRest && !isUsual)) {
        return { usual, {} };
    }
    return { scale, isUpright ? Vector2 { place.tx, place.ty } : Vector2() };
}

void Label::OnLateUpdate()
{
    const std::uint32_t place = GetTransform().Version();
    // A window of the same shape leaves all transforms as they are.
    if (pagesGeneration != GlyphPages::Generation() || fittedWidth != Screen::Width()) {
        fittedWidth = Screen::Width();
        MarkChanged();
    }
    if (place == fittedPlace) {
        return;
    }
    // At rest is what has not moved since the frame before.
    isAtRest = place == seenPlace;
    seenPlace = place;
    if (isAtRest) {
        fittedPlace = place;
        if (!grid.IsNear(FindGrid(true))) {
            MarkChanged();
        }
    }
}

void Label::BuildMesh(Mesh& mesh)
{
    pagesGeneration = GlyphPages::Generation();
    grid = FindGrid(isAtRest);
    if (outline.width > 0) { // below all letters, not only below its own
        VisitGlyphs([&](const PlacedGlyph& placed) { AddGlyph(mesh, placed, true); });
    }
    VisitGlyphs([&](const PlacedGlyph& placed) { AddGlyph(mesh, placed, false); });
}

void Label::AddGlyph(Mesh& mesh, const PlacedGlyph& placed, bool asOutline) const
{
    constexpr float LargestDrawn = 400; // pixels; larger letters are drawn at this size and stretched
    constexpr float FineUpTo = 40; // smaller letters stand on quarters of a pixel, to keep even distances
    if (placed.glyph.font < 0) {
        return;
    }
    const ShapedText::FontUse& use = Shaped().fonts[static_cast<std::size_t>(placed.glyph.font)];
    const float pixels = placed.size * grid.perUnit;
    const float stretch = std::max(1.0f, pixels / LargestDrawn);
    const Vector2 pen = (placed.pen + placed.glyph.offset * placed.size) * grid.perUnit + grid.offset;
    const float quarters = std::round(pen.x * 4);
    const float left = pixels < FineUpTo ? std::floor(quarters / 4) : std::round(pen.x);

    GlyphKey key;
    key.glyph = placed.glyph.number;
    key.size = Quarters(pixels / stretch);
    key.embolden = Quarters(use.embolden * pixels / stretch);
    key.shift = pixels < FineUpTo ? static_cast<std::uint8_t>(quarters - left * 4) : 0;
    key.outline = asOutline ? std::max<std::uint16_t>(1, Quarters(outline.width * grid.perUnit / stretch)) : 0;
    const GlyphPicture& picture = GlyphPages::Find(use.font, key);
    if (picture.IsEmpty()) {
        return;
    }
    const Vector2 corner = Vector2 { left, std::round(pen.y) } + picture.area.Position() * stretch - grid.offset;
    const Vector2 extent = picture.area.Size() * stretch / grid.perUnit;
    const Color& own = GetColor();
    const Color letter = placed.style.color ? placed.style.color->WithAlpha(placed.style.color->a * own.a) : own;
    mesh.AddQuad(picture.page, { corner.x / grid.perUnit, corner.y / grid.perUnit, extent.x, extent.y }, picture.uv,
        asOutline ? outline.color.WithAlpha(outline.color.a * own.a) : letter);
}

} // namespace engine
