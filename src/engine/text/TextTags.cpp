#include "engine/text/TextTags.h"

#include "engine/text/Letters.h"
#include "engine/types/ValueType.h"
#include "engine/ui/Theme.h"

#include <algorithm>
#include <charconv>

namespace engine {

namespace {

struct NamedColor {
    std::string_view name;
    std::uint32_t rgb;
};

constexpr NamedColor CommonColors[] = { { "aqua", 0x00ffff }, { "black", 0x000000 }, { "blue", 0x0000ff },
    { "brown", 0xa52a2a }, { "cyan", 0x00ffff }, { "darkblue", 0x0000a0 }, { "fuchsia", 0xff00ff },
    { "green", 0x008000 }, { "grey", 0x808080 }, { "lightblue", 0xadd8e6 }, { "lime", 0x00ff00 },
    { "magenta", 0xff00ff }, { "maroon", 0x800000 }, { "navy", 0x000080 }, { "olive", 0x808000 },
    { "orange", 0xffa500 }, { "purple", 0x800080 }, { "red", 0xff0000 }, { "silver", 0xc0c0c0 }, { "teal", 0x008080 },
    { "white", 0xffffff }, { "yellow", 0xffff00 } };

Color FromBytes(std::uint32_t rgba)
{
    const auto part = [&](int shift) { return static_cast<float>((rgba >> shift) & 0xff) / 255; };
    return { part(24), part(16), part(8), part(0) };
}

/// A number as tags write it, leading zeros included; 0 when there is none.
float ReadNumber(std::string_view text)
{
    float number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() && number > 0 ? number : 0;
}

std::string_view WithoutQuotes(std::string_view value)
{
    const bool hasQuotes = value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0];
    return hasQuotes ? value.substr(1, value.size() - 2) : value;
}

/// The value of `name=value` among others like it.
std::string_view FindValue(std::string_view attributes, std::string_view name)
{
    while (!attributes.empty()) {
        const std::string_view attribute = attributes.substr(0, attributes.find(' '));
        attributes.remove_prefix(std::min(attributes.size(), attribute.size() + 1));
        if (attribute.starts_with(name) && attribute.substr(name.size()).starts_with('=')) {
            return WithoutQuotes(attribute.substr(name.size() + 1));
        }
    }
    return {};
}

bool ReadOpening(std::string_view inside, TextTag& tag)
{
    if (inside == "b") {
        tag.kind = TextTag::Kind::Bold;
        return true;
    }
    if (inside.starts_with("color=")) {
        const auto color = FindTextColor(WithoutQuotes(inside.substr(6)));
        tag.kind = TextTag::Kind::Color;
        tag.color = color.value_or(Color());
        return color.has_value();
    }
    if (inside.starts_with("size=")) {
        tag.kind = TextTag::Kind::Size;
        tag.size = ReadNumber(WithoutQuotes(inside.substr(5)));
        return tag.size > 0;
    }
    if (inside.starts_with("quad ")) {
        tag.kind = TextTag::Kind::Place;
        tag.size = ReadNumber(FindValue(inside, "size"));
        const std::string_view width = FindValue(inside, "width");
        tag.widthFactor = width.empty() ? 1 : ReadNumber(width);
        return tag.size > 0 && tag.widthFactor > 0;
    }
    return false;
}

bool ReadClosing(std::string_view inside, TextTag& tag)
{
    tag.closes = true;
    tag.kind = inside == "/b" ? TextTag::Kind::Bold : inside == "/color" ? TextTag::Kind::Color : TextTag::Kind::Size;
    return inside == "/b" || inside == "/color" || inside == "/size";
}

} // namespace

std::optional<Color> FindTextColor(std::string_view text)
{
    if (text.starts_with('#')) {
        text.remove_prefix(1);
        std::uint32_t number = 0;
        const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number, 16);
        if (error != std::errc() || end != text.data() + text.size() || (text.size() != 6 && text.size() != 8)) {
            return {};
        }
        return FromBytes(text.size() == 6 ? number << 8 | 0xff : number);
    }
    const auto common = std::find_if(
        std::begin(CommonColors), std::end(CommonColors), [&](const auto& known) { return known.name == text; });
    return common != std::end(CommonColors) ? FromBytes(common->rgb << 8 | 0xff) : Theme::FindColor(text);
}

std::optional<TextTag> ReadTag(std::u32string_view text)
{
    constexpr std::size_t LongestTag = 100;
    if (text.empty() || text[0] != U'<') {
        return {};
    }
    const auto end = text.substr(0, LongestTag).find(U'>');
    if (end == std::u32string_view::npos) {
        return {};
    }
    const std::string inside = FromLetters(text.substr(1, end - 1));
    TextTag tag;
    tag.length = end + 1;
    const bool isKnown = inside.starts_with('/') ? ReadClosing(inside, tag) : ReadOpening(inside, tag);
    return isKnown ? std::optional(tag) : std::nullopt;
}

StyledText StyledText::Read(std::string_view source, bool hasTags)
{
    const std::u32string all = ToLetters(source);
    StyledText text;
    text.letters.reserve(all.size());
    text.styleOf.reserve(all.size());
    text.styles.emplace_back();
    std::vector<TextTag> open;

    const auto useStyle = [&](const LetterStyle& style) {
        const auto known = std::find(text.styles.begin(), text.styles.end(), style);
        const auto index = known - text.styles.begin();
        if (known == text.styles.end()) {
            text.styles.push_back(style);
        }
        return static_cast<int>(index);
    };
    const auto openStyle = [&] {
        LetterStyle style;
        for (const TextTag& tag : open) {
            style.isBold |= tag.kind == TextTag::Kind::Bold;
            style.size = tag.kind == TextTag::Kind::Size ? tag.size : style.size;
            style.color = tag.kind == TextTag::Kind::Color ? std::optional(tag.color) : style.color;
        }
        return style;
    };

    int current = 0;
    for (std::size_t i = 0; i < all.size();) {
        const auto tag = hasTags ? ReadTag(std::u32string_view(all).substr(i)) : std::nullopt;
        const auto opening = !tag || !tag->closes
            ? open.rend()
            : std::find_if(open.rbegin(), open.rend(), [&](const TextTag& other) { return other.kind == tag->kind; });
        if (!tag || (tag->closes && opening == open.rend())) {
            text.letters.push_back(all[i++]);
            text.styleOf.push_back(current);
            continue;
        }
        i += tag->length;
        if (tag->kind == TextTag::Kind::Place) {
            LetterStyle place;
            place.size = tag->size;
            place.widthFactor = tag->widthFactor;
            text.letters.push_back(Place);
            text.styleOf.push_back(useStyle(place));
            continue;
        }
        if (tag->closes) {
            open.erase(std::next(opening).base());
        } else {
            open.push_back(*tag);
        }
        current = useStyle(openStyle());
    }
    return text;
}

} // namespace engine
