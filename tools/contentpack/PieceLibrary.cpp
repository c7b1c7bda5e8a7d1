#include "contentpack/PieceLibrary.h"

#include "contentpack/Cache.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"

#include <algorithm>
#include <sstream>

namespace contentpack {

namespace {

std::vector<std::string> Split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    for (std::size_t from = 0; from <= text.size();) {
        const std::size_t to = std::min(text.find(separator, from), text.size());
        parts.emplace_back(text.substr(from, to - from));
        from = to + 1;
    }
    return parts;
}

[[noreturn]] void Fail(const std::string& source, const std::string& reason)
{
    throw engine::FormatFailure(source + ": " + reason);
}

} // namespace

std::string SvgElement::Attribute(std::string_view name) const
{
    const std::string start = " " + std::string(name) + "=\"";
    const std::size_t from = head.find(start);
    if (from == std::string::npos) {
        return {};
    }
    const std::size_t value = from + start.size();
    return head.substr(value, head.find('"', value) - value);
}

std::string SvgElement::Inside() const
{
    const std::size_t end = whole.rfind("</");
    return end == std::string::npos ? std::string() : whole.substr(head.size(), end - head.size());
}

std::vector<SvgElement> TopElements(std::string_view svg, const std::string& source)
{
    std::vector<SvgElement> found;
    int depth = 0;
    std::size_t start = 0;
    for (std::size_t at = svg.find('<'); at != std::string_view::npos; at = svg.find('<', at)) {
        const std::string_view rest = svg.substr(at);
        if (rest.starts_with("<!--")) {
            at = std::min(svg.find("-->", at), svg.size());
            continue;
        }
        const std::size_t end = svg.find('>', at);
        if (end == std::string_view::npos) {
            Fail(source, "a tag is not closed: " + std::string(rest.substr(0, 40)));
        }
        const bool closes = rest.starts_with("</"), isWhole = svg[end - 1] == '/' || rest.starts_with("<?");
        if (depth == 1 && !closes) {
            start = at;
            const std::string_view head = svg.substr(at, end + 1 - at);
            const auto line = 1 + std::count(svg.begin(), svg.begin() + static_cast<std::ptrdiff_t>(at), '\n');
            found.push_back({ std::string(head.substr(1, head.find_first_of(" \n/>") - 1)), std::string(head), {},
                static_cast<int>(line) });
        }
        depth += closes ? -1 : isWhole ? 0 : 1;
        if (depth == 1 && (closes || isWhole) && !found.empty()) {
            found.back().whole = svg.substr(start, end + 1 - start);
        }
        at = end;
    }
    if (depth != 0) {
        Fail(source, "opening and closing tags don't match");
    }
    return found;
}

void PieceLibrary::ReadPieces(const std::filesystem::path& svg, const Light& light)
{
    const std::string source = svg.string();
    for (const SvgElement& element : TopElements(light.On(ReadText(svg)), source)) {
        if (element.tag != "g") {
            definitions += element.whole + "\n";
            continue;
        }
        Piece piece;
        piece.name = element.Attribute("id");
        piece.source = source + ":" + std::to_string(element.line) + ": " + piece.name;
        piece.drawing = element.Inside();
        for (std::size_t at = element.head.find(" data-"); at != std::string::npos;
             at = element.head.find(" data-", at + 1)) {
            const std::string name = element.head.substr(at + 6, element.head.find('=', at) - at - 6);
            const std::string value = element.Attribute("data-" + name);
            if (name == "room") {
                piece.room = std::stod(value);
            } else if (name == "size") {
                std::istringstream(value) >> piece.smallest >> piece.largest;
            } else if (name == "hides") {
                std::istringstream(value) >> piece.hides.x >> piece.hides.y;
            } else if (name == "seats") {
                std::istringstream numbers(value);
                for (engine::Vector2 seat; numbers >> seat.x >> seat.y;) {
                    piece.seats.push_back(seat);
                }
            } else if (name == "footing") {
                if (value != "none" && value != "behind") {
                    Fail(piece.source, "data-footing is 'none' or 'behind'");
                }
                piece.footing = value == "none" ? Footing::None : Footing::Behind;
            } else {
                piece.options.emplace_back(name, Split(value, '|'));
            }
        }
        pieces[piece.name] = std::move(piece);
    }
}

void PieceLibrary::ReadColours(const std::filesystem::path& json, const Light& light)
{
    const engine::Json list = ReadJson(json);
    for (const auto& [name, value] : list.Fields()) {
        if (value.IsObject()) {
            for (const auto& [lost, other] : value.Fields()) {
                if (!colours.contains(other.ToText())) {
                    Fail(other.Where(), "there is no colour '" + other.ToText() + "' above");
                }
                instead[{ name, lost }] = other.ToText();
            }
        } else {
            colours[name] = light.On(value.ToText());
        }
    }
}

const Piece* PieceLibrary::Find(std::string_view name) const
{
    const auto found = pieces.find(name);
    return found == pieces.end() ? nullptr : &found->second;
}

std::string PieceLibrary::MistakeIn(const std::string& choice, const std::string& value) const
{
    bool isKnown = false, isOffered = false, hasColours = false, isOther = false;
    for (const auto& [name, piece] : pieces) {
        for (const auto& [option, values] : piece.options) {
            isOther |= option == value;
            if (option == choice) {
                isKnown = true;
                isOffered |= std::ranges::find(values, value) != values.end();
                hasColours |=
                    std::ranges::any_of(values, [&](const std::string& one) { return colours.contains(one); });
            }
        }
    }
    if (!isKnown) {
        return "no piece has a choice '" + choice + "'";
    }
    if (value.starts_with('@') && Find(value.substr(1)) == nullptr) {
        return "there is no piece '" + value.substr(1) + "'";
    }
    const bool hasMeaning = value.starts_with('@') || isOffered || isOther || colours.contains(value);
    return hasColours && !hasMeaning ? "there is no colour '" + value + "'" : "";
}

std::string PieceLibrary::Draw(const Piece& piece, const Choices& choices, Chance& chance) const
{
    Choices all = choices; // first, since they go before the piece's own
    for (const auto& [name, values] : piece.options) {
        all.emplace_back(name, values[chance.Pick(values.size())]);
    }
    TellFromSkin(std::span(all).subspan(choices.size()), all);
    return Fill(piece.drawing, all, chance, piece.source);
}

/// `dealt` is the part of all choices that chance has made.
void PieceLibrary::TellFromSkin(std::span<Choices::value_type> dealt, const Choices& all) const
{
    const auto skin = std::ranges::find(all, "skin", &Choices::value_type::first);
    if (skin == all.end()) {
        return;
    }
    for (auto& [choice, value] : dealt) {
        if (const auto other = instead.find({ "beside " + skin->second, value }); other != instead.end()) {
            value = other->second;
        }
    }
}

std::string PieceLibrary::Fill(
    std::string_view text, const Choices& choices, Chance& chance, const std::string& source) const
{
    std::string filled;
    for (std::size_t from = 0;;) {
        const std::size_t open = text.find('{', from);
        filled += text.substr(from, open - from);
        if (open == std::string_view::npos) {
            return filled;
        }
        const std::size_t close = text.find('}', open);
        if (close == std::string_view::npos) {
            Fail(source, "a '{' without '}'");
        }
        filled += Value(text.substr(open + 1, close - open - 1), choices, chance, source);
        from = close + 1;
    }
}

std::string PieceLibrary::Value(
    std::string_view name, const Choices& choices, Chance& chance, const std::string& source) const
{
    if (name.starts_with('@')) {
        const Piece* piece = Find(name.substr(1));
        if (piece == nullptr) {
            Fail(source, "there is no piece '" + std::string(name.substr(1)) + "'");
        }
        if (std::count(source.begin(), source.end(), '>') > 8) {
            Fail(source, "the piece is part of itself");
        }
        Piece part = *piece;
        part.source = source + " > " + piece->name;
        const std::string drawn = Draw(part, choices, chance);
        const bool isFace = piece->name.starts_with("face") && source.find("> face") == std::string::npos;
        return isFace ? "<g class=\"face\">" + drawn + "</g>" : drawn; // so that nothing is put before it
    }
    for (const auto& [choice, value] : choices) {
        if (choice == name) {
            // A piece, a colour, another choice (legs="skin"), or a plain value.
            const auto isOther = [&, &wanted = value](const auto& other) { return other.first == wanted; };
            const bool hasMeaning = value.starts_with('@') || colours.contains(value)
                || (value != name && std::any_of(choices.begin(), choices.end(), isOther));
            return hasMeaning ? Value(value, choices, chance, source) : value;
        }
    }
    const auto colour = colours.find(name);
    if (colour == colours.end()) {
        Fail(source, "there is no colour or option '" + std::string(name) + "'");
    }
    return colour->second;
}

} // namespace contentpack
