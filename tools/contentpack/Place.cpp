#include "contentpack/Place.h"

#include "contentpack/Cache.h"
#include "contentpack/PlacePicture.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numbers>
#include <set>

namespace contentpack {

namespace fs = std::filesystem;
using engine::Vector2;

namespace {

std::string Text(double number)
{
    char text[32];
    std::snprintf(text, sizeof text, "%.6g", number);
    return text;
}

std::string Address(const std::string& name, Vector2 point)
{
    return name + "@" + Text(point.x) + "," + Text(point.y);
}

Vector2 Point(double x, double y)
{
    return { static_cast<float>(x), static_cast<float>(y) };
}

/// The quarter of the picture, as the game opens them one after the other.
int AreaOf(Vector2 point)
{
    return (point.x < Place::Width / 2 ? 0 : 1) + (point.y < Place::Height / 2 ? 2 : 0);
}

/// How far apart things stand: without a distance there would be no end of them.
double Distance(const ScriptLine& line, double otherwise)
{
    const double every = line.Number("every", otherwise);
    if (!(every >= 1)) {
        line.Fail("'every' is a distance of at least 1");
    }
    return every;
}

} // namespace

std::string Thing::Svg() const
{
    const std::string size = Text(scale);
    return "<g transform=\"translate(" + Text(foot.x) + " " + Text(foot.y) + ")"
        + (turn == 0 ? "" : " rotate(" + Text(turn) + ")") + " scale(" + (isFlipped ? "-" : "") + size + " " + size
        + ")\">" + drawing + "</g>";
}

Vector2 Thing::Point(Vector2 onPiece) const
{
    const double angle = turn * std::numbers::pi / 180, x = onPiece.x * scale * (isFlipped ? -1 : 1),
                 y = onPiece.y * scale;
    return foot
        + contentpack::Point(x * std::cos(angle) - y * std::sin(angle), x * std::sin(angle) + y * std::cos(angle));
}

Place::Place(const fs::path& folder, With with) : name(fs::absolute(folder).lexically_normal().filename())
{
    const PlaceSources sources(folder);
    seed = sources.IsVariant() ? name : "";
    ReadPieces(sources);
    if (with == With::Pieces) {
        return;
    }
    const std::vector<fs::path> grounds = sources.Files("ground.svg");
    if (grounds.empty()) {
        throw engine::FormatFailure((sources.own / "ground.svg").string() + ": a place needs a ground");
    }
    ReadGround(grounds.back(), sources.light);
    Run(ReadThings(sources), with);
}

/// The lines outside of groups. Groups first, so that a line can use one that is described further down.
Place::Lines Place::ReadThings(const PlaceSources& sources)
{
    Lines lines;
    Lines* current = &lines;
    std::vector<fs::path> files = sources.Files("things.txt"); // a variant adds to its base
    if (const std::vector<fs::path> hidden = sources.Files("hidden.txt"); !hidden.empty()) {
        files.push_back(hidden.back()); // and hides its own things
    }
    for (const fs::path& file : files) {
        const bool isOfBase = sources.IsVariant() && file.parent_path() == sources.base;
        std::set<std::string> named;
        const ScriptLine* open = nullptr; // the line that began the group we are in
        std::vector<ScriptLine> script = ReadScript(file);
        for (ScriptLine& line : script) {
            line.isOfBase = isOfBase;
            CheckChoices(line);
            if (line.words[0] == "group") {
                if (line.words.size() != 2) {
                    line.Fail("a group has one name");
                }
                if (open) {
                    open->Fail("this group has no 'end'");
                }
                if (!named.insert(line.words[1]).second) {
                    line.Fail("there is a group '" + line.words[1] + "' already");
                }
                current = &groups[line.words[1]];
                current->clear(); // a variant's group replaces that of its base
                open = &line;
            } else if (line.words[0] == "end") {
                if (!open) {
                    line.Fail("this ends no group");
                }
                current = &lines;
                open = nullptr;
            } else {
                current->push_back(std::move(line));
            }
        }
        if (open) {
            open->Fail("this group has no 'end'");
        }
    }
    return lines;
}

void Place::ReadPieces(const PlaceSources& sources)
{
    const std::string toFind = "items.svg";
    for (const fs::path& other : sources.borrowed) {
        pieces.ReadPieces(other / toFind, sources.light.Weaker());
    }
    for (const fs::path& folder : sources.Folders()) {
        if (fs::exists(folder / "colours.json")) {
            // Its own colours are what the variant wants to see in its light.
            const bool isLit = sources.IsVariant() && folder == sources.own;
            pieces.ReadColours(folder / "colours.json", isLit ? Light() : sources.light);
        }
        for (const fs::path& file : FilesIn(folder, ".svg")) {
            if (file.filename() != "ground.svg") {
                pieces.ReadPieces(file, file.filename() == toFind ? sources.light.Weaker() : sources.light);
            }
        }
    }
}

void Place::ReadGround(const fs::path& file, const Light& light)
{
    const Bytes bytes = ReadFile(file);
    const std::string source = file.string(), text = light.On({ bytes.begin(), bytes.end() });
    Chance chance(name);
    std::string all;
    for (const SvgElement& element : TopElements(text, source)) {
        const std::string drawn = element.tag == "style"
            ? element.whole
            : pieces.Fill(element.whole, {}, chance, source + ":" + std::to_string(element.line));
        all += drawn + "\n";
        if (element.Attribute("id") != "zones") {
            ground += drawn + "\n";
        }
    }
    zones.SetGround("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + Text(Width) + "\" height=\"" + Text(Height)
            + "\">" + pieces.Definitions() + all + "</svg>",
        source);
    if (std::vector<std::string> zone { "groundless" }; zones.MistakeIn(zone).empty()) {
        groundless = std::move(zone);
    }
}

void Place::Run(const Lines& lines, With with)
{
    // What is put by hand comes first; the rest finds room between it, and things hide behind all that.
    const auto command = [](const ScriptLine& line) {
        const std::string& word = line.words[0];
        return word == "without" || word == "clear"                ? -1
            : word == "fill"                                       ? 1
            : word == "item"                                       ? 2
            : word == "hide" || word == "spots" || word == "coins" ? 3
            : word == "late"                                       ? 4
            : word == "movable"                                    ? 5
            : word == "pairs" || word == "drawn"                   ? 6
                                                                   : 0;
    };
    const auto forEach = [&](int wanted, const auto& run) {
        for (const ScriptLine& line : lines) {
            if (command(line) == wanted) {
                run(line);
            }
        }
    };
    forEach(-1, [&](const ScriptLine& line) { AddGap(line); });
    forEach(0, [&](const ScriptLine& line) {
        const auto first = static_cast<std::ptrdiff_t>(things.size());
        Put(line, {}, false, 1);
        things.erase(std::remove_if(things.begin() + first, things.end(),
                         [&](const Thing& thing) { return IsTakenAway(thing.piece->name, thing.foot, line); }),
            things.end());
    });
    putByHand = things.size();
    forEach(1, [&](const ScriptLine& line) { FillZone(line); });
    LeaveOutWhoCannotBeSeen();
    std::stable_sort(things.begin(), things.end(), [](const Thing& a, const Thing& b) { return a.depth < b.depth; });

    if (with == With::Scenery) {
        return;
    }
    const PlacePicture scenery(*this);
    forEach(2, [&](const ScriptLine& line) { HideByHand(line); });
    forEach(3, [&](const ScriptLine& line) { Hide(line, scenery); });
    forEach(4, [&](const ScriptLine& line) {
        HideByHand(line);
        items.back().isLate = true;
    });
    forEach(5, [&](const ScriptLine& line) { AddMovable(line); });
    forEach(6, [&](const ScriptLine& line) { AddPairs(line); });
}

/// `without parasol,picnic` everywhere or `... in LEFT TOP RIGHT BOTTOM`, and `clear LEFT TOP RIGHT BOTTOM`.
void Place::AddGap(const ScriptLine& line)
{
    if (seed.empty()) {
        line.Fail("only a variant has a base to take something from");
    }
    Gap gap { {}, { 0, 0, Width, Height } };
    std::size_t corner = 1;
    if (line.words[0] == "without") {
        if (line.words.size() != 2 && (line.words.size() != 7 || line.words[2] != "in")) {
            line.Fail("without PIECES, or without PIECES in LEFT TOP RIGHT BOTTOM");
        }
        gap.names = SplitNames(line.words[1]);
        for (const std::string& wanted : gap.names) {
            if (!groups.contains(wanted)) {
                PieceNamed(wanted, line);
            }
        }
        corner = 3;
    }
    if (corner == 1 || line.words.size() > corner) {
        const Vector2 topLeft = Point(line.Number(corner), line.Number(corner + 1)),
                      size = Point(line.Number(corner + 2), line.Number(corner + 3)) - topLeft;
        if (size.x <= 0 || size.y <= 0) {
            line.Fail("an area is LEFT TOP RIGHT BOTTOM");
        }
        gap.area = { topLeft.x, topLeft.y, size.x, size.y };
    }
    gaps.push_back(std::move(gap));
}

/// Whether the variant has no use for this piece, which a line of its base would put there.
bool Place::IsTakenAway(const std::string& piece, Vector2 foot, const ScriptLine& line) const
{
    const std::string& word = line.words[0];
    return line.isOfBase && std::any_of(gaps.begin(), gaps.end(), [&](const Gap& gap) {
        const auto isNamed = [&](const std::string& wanted) { return wanted == piece || wanted == word; };
        return gap.area.Contains(foot)
            && (gap.names.empty() ? word != "fill" : std::any_of(gap.names.begin(), gap.names.end(), isNamed));
    });
}

const Piece& Place::PieceNamed(const std::string& piece, const ScriptLine& line) const
{
    const Piece* found = pieces.Find(piece);
    if (found == nullptr) {
        line.Fail("there is no piece or group '" + piece + "'");
    }
    if (found->room < 0) {
        line.Fail("'" + piece + "' is a part of other pieces: it has no data-room");
    }
    return *found;
}

/// What the player looks for.
const Piece& Place::WantedNamed(const std::string& piece, const ScriptLine& line) const
{
    const Piece& found = PieceNamed(piece, line);
    if (std::ranges::find(things, &found, &Thing::piece) != things.end()) {
        line.Fail("'" + piece + "' is part of the scenery too: nobody could tell them apart");
    }
    return found;
}

std::vector<std::string> Place::ZonesNamed(const std::string& list, const ScriptLine& line) const
{
    std::vector<std::string> names = SplitNames(list);
    if (const std::string mistake = zones.MistakeIn(names); !mistake.empty()) {
        line.Fail(mistake);
    }
    return names;
}

Thing Place::Make(const Piece& piece, Vector2 foot, const ScriptLine& line, bool isFlipped, double scale) const
{
    Chance chance(seed + Address(piece.name, foot));
    const auto between = [&](std::string_view setting, std::pair<double, double> otherwise) {
        const auto [from, to] = line.Find(setting) == nullptr ? otherwise : line.Range(setting, 0);
        return chance.Between(from, to);
    };
    Thing thing;
    thing.piece = &piece;
    thing.foot = foot;
    thing.scale = scale * between("scale", { piece.smallest, piece.largest });
    thing.turn = between("turn", { 0, 0 }) * (isFlipped ? -1 : 1);
    thing.isFlipped = isFlipped;
    thing.depth = foot.y + line.Number("front", 0);
    if (const std::string* moves = line.Find("moves")) {
        thing.moves = *moves;
    }
    thing.drawing = pieces.Draw(piece, line.settings, chance);
    return thing;
}

/// `tint=coral`: a setting that no piece knows, or a colour that there isn't, would change nothing or paint it black.
void Place::CheckChoices(const ScriptLine& line) const
{
    constexpr std::string_view OfLines[] = { "scale", "turn", "front", "moves", "every", "share", "within" };
    for (const auto& [name, value] : line.settings) {
        if (std::ranges::find(OfLines, name) == std::end(OfLines)) {
            if (const std::string mistake = pieces.MistakeIn(name, value); !mistake.empty()) {
                line.Fail(mistake);
            }
        }
    }
}

/// `palm 300 1200 flip scale=1.2`: a piece, a row of them or a whole group.
void Place::Put(const ScriptLine& line, Vector2 origin, bool isFlipped, double scale)
{
    if (line.words[0] == "row") {
        PutRow(line, origin, isFlipped, scale);
        return;
    }
    const Vector2 offset = Point(line.Number(1) * (isFlipped ? -scale : scale), line.Number(2) * scale);
    if (line.words.size() > 4 || (line.words.size() == 4 && line.words[3] != "flip")) {
        line.Fail("after the position come settings and 'flip'");
    }
    const bool flips = isFlipped != (line.words.size() == 4);
    const auto group = groups.find(line.words[0]);
    if (group == groups.end()) {
        things.push_back(Make(PieceNamed(line.words[0], line), origin + offset, line, flips, scale));
        return;
    }
    if (++openGroups > 8) {
        line.Fail("the group is part of itself");
    }
    const double front = line.Number("front", 0);
    for (const ScriptLine& member : group->second) {
        const std::size_t first = things.size();
        Put(member, origin + offset, flips, scale * line.Number("scale", 1));
        for (std::size_t i = first; i < things.size(); ++i) {
            things[i].depth += front;
        }
    }
    --openGroups;
}

/// `row fence 100 200 400 260 every=50`: from one point to another.
void Place::PutRow(const ScriptLine& line, Vector2 origin, bool isFlipped, double scale)
{
    const double across = isFlipped ? -scale : scale;
    const Vector2 from = origin + Point(line.Number(2) * across, line.Number(3) * scale),
                  to = origin + Point(line.Number(4) * across, line.Number(5) * scale);
    const int count = std::max(1, static_cast<int>(std::lround((to - from).Length() / scale / Distance(line, 60))));
    const std::vector<std::string> names = SplitNames(line.words[1]);
    for (int i = 0; i <= count; ++i) {
        const Vector2 foot = from + (to - from) * (static_cast<float>(i) / static_cast<float>(count));
        things.push_back(
            Make(PieceNamed(names[static_cast<std::size_t>(i) % names.size()], line), foot, line, isFlipped, scale));
    }
}

bool Place::HasRoom(Vector2 foot, double room) const
{
    return std::none_of(things.begin(), things.end(), [&](const Thing& thing) {
        const double needed = room + thing.piece->room * thing.scale;
        return std::abs(thing.foot.x - foot.x) < needed && std::abs(thing.foot.y - foot.y) < needed * 0.5;
    });
}

/// No tree in front of a face: whether the piece would cover something that was put by hand.
bool Place::HidesScene(Vector2 foot, const Piece& piece) const
{
    return std::any_of(
        things.begin(), things.begin() + static_cast<std::ptrdiff_t>(putByHand), [&](const Thing& thing) {
            return std::abs(thing.foot.x - foot.x) < piece.hides.x + thing.piece->room * 0.5 && thing.foot.y < foot.y
                && thing.foot.y > foot.y - piece.hides.y;
        });
}

/// `fill palm,bush in meadow,-path every=90`: as many as find room, at least so far apart.
void Place::FillZone(const ScriptLine& line)
{
    if (line.words.size() != 4 || line.words[2] != "in") {
        line.Fail("fill PIECES in ZONES every=DISTANCE");
    }
    const std::vector<std::string> names = SplitNames(line.words[1]), where = ZonesNamed(line.words[3], line);
    const double every = Distance(line, 80);
    Chance chance(seed + line.words[1] + line.words[3]);
    for (double y = every / 4; y < Height; y += every / 2) {
        for (double x = every / 2; x < Width; x += every) {
            const double down = chance.Between(-0.25, 0.25) * every, right = chance.Between(-0.5, 0.5) * every;
            const Vector2 foot = Point(x + right, y + down);
            const Piece& piece = PieceNamed(names[chance.Pick(names.size())], line);
            const double share = chance.Between(0, 1);
            const bool isFlipped = chance.Pick(2) == 1; // drawn in any case: the next ones must not depend on this one
            if (share < line.Number("share", 1) && zones.Contains(where, foot) && HasRoom(foot, piece.room)
                && !HidesScene(foot, piece) && !IsTakenAway(piece.name, foot, line)) {
                things.push_back(Make(piece, foot, line, isFlipped, 1));
            }
        }
    }
}

/// Whom a fill put behind a tree or a stall.
void Place::LeaveOutWhoCannotBeSeen()
{
    std::vector<const Thing*> hidden = PlacePicture(*this).WithHiddenFace();
    std::sort(hidden.begin(), hidden.end(), std::greater<>());
    for (const Thing* thing : hidden) {
        const std::ptrdiff_t index = thing - things.data();
        if (index >= static_cast<std::ptrdiff_t>(putByHand)) {
            things.erase(things.begin() + index);
        }
    }
}

HiddenItem Place::MakeHidden(const Piece& piece, Vector2 foot, double depth, const ScriptLine& line) const
{
    if (line.Find("scale") != nullptr) {
        line.Fail("all hidden things of a kind have the size of their piece");
    }
    HiddenItem item { piece.name, Make(piece, foot, line, false, 1) };
    item.thing.drawing = Sample(piece.name).drawing;
    item.thing.depth = depth;
    return item;
}

/// Whether enough of it shows, and all faces behind it. What hides behind something may lean out further for that.
bool Place::CanBeSeen(HiddenItem& item, const PlacePicture& scenery, bool mayMove, float size) const
{
    constexpr double Enough = 0.5, Step = 7;
    const Vector2 foot = item.thing.foot;
    for (int steps = 0; steps <= (mayMove ? 5 : 0); ++steps) {
        for (const Vector2 way : { Vector2 { 1, 0 }, Vector2 { -1, 0 }, Vector2 { 0.6f, -1 }, Vector2 { -0.6f, -1 } }) {
            item.thing.foot = foot + way * static_cast<float>(steps * Step);
            const engine::Rect area { item.thing.foot.x - size / 2, item.thing.foot.y - size, size, size };
            if (!scenery.CoversFace(area, item.thing.depth) && scenery.VisibleShare(item.thing) >= Enough) {
                return true;
            }
            if (steps == 0) {
                break;
            }
        }
    }
    return false;
}

/// `movable key 3`: these are drawn for one of the spots in each game.
void Place::AddMovable(const ScriptLine& line)
{
    if (line.words.size() != 3) {
        line.Fail("movable KIND COUNT");
    }
    movable.emplace_back(WantedNamed(line.words[1], line).name, static_cast<int>(line.Number(2)));
}

/// `pairs clock,teddy` or `pairs die 2`, and `drawn robot` for what lies elsewhere in each game.
void Place::AddPairs(const ScriptLine& line)
{
    if (line.words.size() < 2 || line.words.size() > 3) {
        line.Fail("pairs KINDS COUNT, or drawn KINDS");
    }
    for (const std::string& kind : SplitNames(line.words[1])) {
        if (LooksOf(WantedNamed(kind, line).name).empty()) {
            line.Fail("'" + kind + "' has no data-look: its pairs would all be alike");
        }
        pairs.push_back(
            { kind, line.words.size() > 2 ? static_cast<int>(line.Number(2)) : 1, line.words[0] == "drawn" });
    }
}

std::vector<std::string> Place::LooksOf(const std::string& kind) const
{
    std::vector<std::string> looks;
    for (const auto& [option, values] : pieces.Find(kind)->options) {
        if (option == "look") {
            for (const std::string& value : values) {
                looks.push_back(value.substr(1)); // without the '@'
            }
        }
    }
    return looks;
}

Thing Place::Sample(const std::string& kind) const
{
    Choices choices;
    Thing thing;
    thing.piece = pieces.Find(kind);
    if (thing.piece->room < 0) { // the part that makes a look
        thing.piece = pieces.Find(kind.substr(0, kind.rfind('-')));
        choices.emplace_back("look", "@" + kind);
    }
    Chance chance(kind);
    thing.drawing = pieces.Draw(*thing.piece, choices, chance);
    return thing;
}

/// `item shell 300 500` or `late shell 300 500`: one thing by hand.
void Place::HideByHand(const ScriptLine& line)
{
    if (line.words.size() < 4) {
        line.Fail(line.words[0] + " KIND X Y");
    }
    const Vector2 foot = Point(line.Number(2), line.Number(3));
    items.push_back(MakeHidden(WantedNamed(line.words[1], line), foot, foot.y + line.Number("front", 0), line));
    items.back().footing = OnGround(foot, Footing::Behind);
}

/// `hide shell 9 behind rock,crate`, `hide parrot 6 on house` and `hide shell 5 in beach` find places
/// that are far from each other, in all four areas. `spots` and `coins` do the same for their own lists.
void Place::Hide(const ScriptLine& line, const PlacePicture& scenery)
{
    if (line.words.size() != 5) {
        line.Fail("hide KIND COUNT behind|on|in WHERE");
    }
    const Piece& piece = WantedNamed(line.words[1], line);
    const bool isCoin = line.words[0] == "coins";
    std::vector<HiddenItem>& list = isCoin ? coins : line.words[0] == "spots" ? spots : items;
    const HiddenLists others { &list, isCoin ? &list : &items };
    const double spacing = isCoin ? 34 : 45;
    const float size = isCoin ? 56 : 30; // coins lie everywhere, so they keep farther from faces
    const bool mayMove = line.words[3] == "behind";

    std::vector<HidingSpot> free = HidingSpots(piece, line);
    for (int left = static_cast<int>(line.Number(2)); left > 0;) {
        const std::optional<HidingSpot> spot = TakeFarthest(free, piece.name, others, spacing);
        if (!spot) {
            line.Fail("there is no place left for " + std::to_string(left) + " of these");
        }
        HiddenItem item = MakeHidden(piece, spot->foot, spot->depth, line);
        item.footing = spot->footing;
        if (CanBeSeen(item, scenery, mayMove, size)) {
            list.push_back(std::move(item));
            --left;
        }
    }
}

/// Everywhere where the line allows it, seen or not.
std::vector<Place::HidingSpot> Place::HidingSpots(const Piece& piece, const ScriptLine& line) const
{
    const std::string& relation = line.words[3];
    const std::vector<std::string> where =
        relation == "in" ? ZonesNamed(line.words[4], line) : SplitNames(line.words[4]);
    Chance chance(seed + piece.name + relation + line.words[4]);
    std::vector<HidingSpot> found;
    if (relation == "in") {
        for (int i = 0; i < 4000; ++i) {
            const double y = chance.Between(40, Height - 10), x = chance.Between(30, Width - 30);
            const Vector2 foot = Point(x, y);
            if (zones.Contains(where, foot) && HasRoom(foot, piece.room * 0.6)) {
                found.push_back({ foot, foot.y, OnGround(foot, Footing::Firm) });
            }
        }
    } else if (relation == "on" || relation == "behind") {
        for (const std::string& name : where) {
            PieceNamed(name, line);
        }
        for (const Thing& thing : things) {
            if (thing.moves.empty() && std::find(where.begin(), where.end(), thing.piece->name) != where.end()) {
                relation == "on" ? AddSeats(thing, found) : found.push_back(SpotBehind(thing, chance));
            }
        }
    } else {
        line.Fail("things hide 'behind', 'on' or 'in' something");
    }
    const std::string* within = line.Find("within");
    const std::vector<std::string> allowed = ZonesNamed(within == nullptr ? "" : *within, line);
    std::erase_if(found, [&](const HidingSpot& spot) {
        const bool isAtEdge =
            spot.foot.x < 25 || spot.foot.x > Width - 25 || spot.foot.y < 45 || spot.foot.y > Height - 8;
        return isAtEdge || (within != nullptr && !zones.Contains(allowed, spot.foot));
    });
    return found;
}

void Place::AddSeats(const Thing& thing, std::vector<HidingSpot>& spots)
{
    constexpr double Distant = 0.7; // a boat on the horizon carries nobody
    const bool isFirm = thing.piece->footing == Footing::Firm && thing.scale > Distant;
    for (const Vector2 seat : thing.piece->seats) {
        spots.push_back({ thing.Point(seat), thing.depth + 0.5, isFirm ? Footing::Firm : Footing::None });
    }
}

/// It looks out on one side.
Place::HidingSpot Place::SpotBehind(const Thing& thing, Chance& chance) const
{
    const double sign = chance.Pick(2) == 1 ? 1 : -1, side = sign * chance.Between(0.4, 0.8);
    const Vector2 foot = thing.foot + Point(side * thing.piece->room * thing.scale, -chance.Between(2, 6));
    return { foot, thing.depth - 0.5, OnGround(foot, std::min(thing.piece->footing, Footing::Around)) };
}

/// That much, unless a foot would hang over the edge.
Footing Place::OnGround(Vector2 foot, Footing footing) const
{
    const Vector2 step { 14, 0 };
    return zones.Contains(groundless, foot - step) || zones.Contains(groundless, foot + step) ? Footing::None : footing;
}

/// The one that is farthest from all that is hidden, above all from its own kind, in the area that has the fewest of
/// it.
std::optional<Place::HidingSpot> Place::TakeFarthest(
    std::vector<HidingSpot>& free, const std::string& kind, const HiddenLists& others, double spacing)
{
    auto best = free.end();
    double bestScore = -std::numeric_limits<double>::infinity();
    for (auto spot = free.begin(); spot != free.end(); ++spot) {
        double nearest = 2000, nearestOfKind = 2000;
        int inArea = 0;
        for (const std::vector<HiddenItem>* list : others) {
            for (const HiddenItem& item : *list) {
                const double distance = (item.thing.foot - spot->foot).Length();
                nearest = std::min(nearest, distance);
                if (item.kind == kind) {
                    nearestOfKind = std::min(nearestOfKind, distance);
                    inArea += AreaOf(item.thing.foot) == AreaOf(spot->foot) ? 1 : 0;
                }
            }
        }
        const double score = std::min(nearest, 250.0) + nearestOfKind * 0.3 - inArea * 150;
        if (nearest > spacing && score > bestScore) {
            best = spot;
            bestScore = score;
        }
    }
    if (best == free.end()) {
        return {};
    }
    const HidingSpot taken = *best;
    *best = free.back();
    free.pop_back();
    return taken;
}

} // namespace contentpack
