#pragma once

#include "contentpack/PieceLibrary.h"
#include "contentpack/PlaceScript.h"
#include "contentpack/PlaceSources.h"
#include "contentpack/ZoneMap.h"

#include <array>
#include <optional>

namespace contentpack {

/// One drawing in its place. The picture's units are those of the pieces: a person is 60 high.
struct Thing {
    const Piece* piece = nullptr;
    engine::Vector2 foot; ///< from the picture's top left, y down
    double scale = 1, turn = 0; ///< degrees, clockwise
    bool isFlipped = false;
    double depth = 0; ///< things with more depth are drawn later, in front
    std::string drawing;
    std::string moves; ///< how it moves; then it is no part of the still picture

    std::string Svg() const;
    engine::Vector2 Point(engine::Vector2 onPiece) const;
};

/// A hidden thing, or a spot where one could be.
struct HiddenItem {
    std::string kind;
    Thing thing;
    Footing footing = Footing::Behind;
    bool isLate = false; ///< came into a map that players know: no mode may find anything else elsewhere for it
};

/// Things of which each look lies in the Match level twice, or `count` times twice.
struct PairedKind {
    std::string kind; ///< its looks are the parts named KIND-LOOK
    int count = 1;
    bool isDrawn = false; ///< somewhere else in each game
};

class PlacePicture;

/// A place as its sources describe it: the ground, everything that stands on it, and what is
/// hidden there. maps/README.md tells how the sources are written.
class Place {
public:
    static constexpr double Width = 2520, Height = 4180.8; ///< 4 x 4 tiles of 10.5 x 17.42 world units
    static constexpr double UnitsPerWorldUnit = 60;

    /// Looking for hiding places takes most of the time, and pieces can be read while the texts have mistakes.
    enum class With { Everything, Scenery, Pieces };

    explicit Place(const std::filesystem::path& folder, With with = With::Everything);

    const std::string& Name() const { return name; }
    const PieceLibrary& Pieces() const { return pieces; }
    const std::string& Ground() const { return ground; } ///< SVG elements
    const std::vector<Thing>& Things() const { return things; } ///< far ones first
    const std::vector<HiddenItem>& Items() const { return items; }
    /// Where the movable ones turn up, each time somewhere else.
    const std::vector<HiddenItem>& Spots() const { return spots; }
    const std::vector<std::pair<std::string, int>>& Movable() const { return movable; } ///< how many of which kind
    const std::vector<HiddenItem>& Coins() const { return coins; } ///< of the bonus level
    const std::vector<PairedKind>& Pairs() const { return pairs; } ///< of the Match level

    /// One of these things, standing at (0, 0). All of a kind are the same picture, only turned: the
    /// game has one sprite for them. A kind with looks has one for each, under the look's name.
    Thing Sample(const std::string& kind) const;
    std::vector<std::string> LooksOf(const std::string& kind) const;

private:
    using Lines = std::vector<ScriptLine>;

    void ReadPieces(const PlaceSources& sources);
    void ReadGround(const std::filesystem::path& file, const Light& light);
    Lines ReadThings(const PlaceSources& sources);
    void CheckChoices(const ScriptLine& line) const;
    void Run(const Lines& lines, With with);
    void AddGap(const ScriptLine& line);
    bool IsTakenAway(const std::string& piece, engine::Vector2 foot, const ScriptLine& line) const;
    void Put(const ScriptLine& line, engine::Vector2 origin, bool isFlipped, double scale);
    void PutRow(const ScriptLine& line, engine::Vector2 origin, bool isFlipped, double scale);
    void FillZone(const ScriptLine& line);
    void LeaveOutWhoCannotBeSeen();
    void HideByHand(const ScriptLine& line);
    void Hide(const ScriptLine& line, const PlacePicture& scenery);
    void AddMovable(const ScriptLine& line);
    void AddPairs(const ScriptLine& line);

    Thing Make(const Piece& piece, engine::Vector2 foot, const ScriptLine& line, bool isFlipped, double scale) const;
    const Piece& PieceNamed(const std::string& name, const ScriptLine& line) const;
    const Piece& WantedNamed(const std::string& name, const ScriptLine& line) const;
    /// `beach,-meadow`, all of which are in the ground.
    std::vector<std::string> ZonesNamed(const std::string& list, const ScriptLine& line) const;
    bool HasRoom(engine::Vector2 foot, double room) const;
    bool HidesScene(engine::Vector2 foot, const Piece& piece) const;
    HiddenItem MakeHidden(const Piece& piece, engine::Vector2 foot, double depth, const ScriptLine& line) const;
    Footing OnGround(engine::Vector2 foot, Footing footing) const;

    struct HidingSpot {
        engine::Vector2 foot;
        double depth;
        Footing footing;
    };
    /// Those to keep away from. A list may stand there twice, and then its kinds spread twice as eagerly.
    using HiddenLists = std::array<const std::vector<HiddenItem>*, 2>;
    std::vector<HidingSpot> HidingSpots(const Piece& piece, const ScriptLine& line) const;
    static void AddSeats(const Thing& thing, std::vector<HidingSpot>& spots);
    HidingSpot SpotBehind(const Thing& thing, Chance& chance) const;
    static std::optional<HidingSpot> TakeFarthest(
        std::vector<HidingSpot>& free, const std::string& kind, const HiddenLists& others, double spacing);
    bool CanBeSeen(HiddenItem& item, const PlacePicture& scenery, bool mayMove, float size) const;

    std::string name;
    std::string seed; ///< empty unless it is a variant: makes what is left to chance differ from the base
    PieceLibrary pieces;
    std::string ground;
    ZoneMap zones;
    std::vector<std::string> groundless; ///< the zone where people only stand on something, if there is one
    std::map<std::string, Lines, std::less<>> groups;
    /// Where a variant doesn't want what its base puts there.
    struct Gap {
        std::vector<std::string> names; ///< pieces and groups; empty: all that was put by hand
        engine::Rect area;
    };
    std::vector<Gap> gaps;
    std::vector<Thing> things;
    std::size_t putByHand = 0; ///< of the things
    int openGroups = 0; ///< while they are put: each one within the one before
    std::vector<HiddenItem> items, spots, coins;
    std::vector<std::pair<std::string, int>> movable;
    std::vector<PairedKind> pairs;
};

} // namespace contentpack
