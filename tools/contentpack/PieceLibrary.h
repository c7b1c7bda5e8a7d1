#pragma once

#include "contentpack/Chance.h"
#include "contentpack/Light.h"
#include "engine/types/Vector.h"

#include <filesystem>
#include <map>
#include <span>
#include <string>
#include <utility>
#include <vector>

namespace contentpack {

/// The named choices that a place's text makes for one thing: `roof=coral`.
using Choices = std::vector<std::pair<std::string, std::string>>;

/// Whether people of the other modes can stand there: not at all, as in water or on a laid table; only behind a thing,
/// such as a car; behind it or before it; in the open, on a roof, on a boat.
enum class Footing { None, Behind, Around, Firm };

/// A small drawing that stands on its origin. `data-` attributes name what varies:
/// data-roof="coral|teal" gives `{roof}` in the drawing one of the two.
struct Piece {
    std::string name;
    std::string drawing;
    std::vector<std::pair<std::string, std::vector<std::string>>> options;
    double room = -1; ///< half the width of the ground it needs; below 0: only a part of other pieces
    double smallest = 1, largest = 1; ///< its natural size: no two people are equally tall
    engine::Vector2 hides; ///< half the width and the height of what it stands in front of
    std::vector<engine::Vector2> seats; ///< where something can sit on it
    Footing footing = Footing::Firm; ///< that people find there
    std::string source; ///< "maps/shared/nature.svg:12: palm"
};

/// The pieces and colours that a place draws with: the shared ones, then its own, which replace
/// shared ones of the same name.
class PieceLibrary {
public:
    void ReadPieces(const std::filesystem::path& svg, const Light& light = {});
    void ReadColours(const std::filesystem::path& json, const Light& light = {});

    const Piece* Find(std::string_view name) const;
    const std::map<std::string, Piece, std::less<>>& All() const { return pieces; }
    /// Why `choice=value` can't be meant; empty when it can.
    std::string MistakeIn(const std::string& choice, const std::string& value) const;
    /// SVG text of one variant.
    std::string Draw(const Piece& piece, const Choices& choices, Chance& chance) const;
    /// Replaces `{coral}` by the colour's value and `{@piece}` by a drawing.
    std::string Fill(std::string_view text, const Choices& choices, Chance& chance, const std::string& source) const;
    /// Styles and gradients of all files.
    const std::string& Definitions() const { return definitions; }

private:
    void TellFromSkin(std::span<Choices::value_type> dealt, const Choices& all) const;
    std::string Value(std::string_view name, const Choices& choices, Chance& chance, const std::string& source) const;

    std::map<std::string, Piece, std::less<>> pieces;
    std::map<std::string, std::string, std::less<>> colours;
    /// What chance deals in place of a colour that would vanish beside a skin: by "beside skin5" and that colour.
    std::map<std::pair<std::string, std::string>, std::string> instead;
    std::string definitions;
};

/// An element directly below <svg>.
struct SvgElement {
    std::string tag;
    std::string head; ///< its opening tag
    std::string whole;
    int line = 1; ///< where it begins
    std::string Attribute(std::string_view name) const;
    std::string Inside() const;
};

std::vector<SvgElement> TopElements(std::string_view svg, const std::string& source);

} // namespace contentpack
