#include "contentpack/PlacePicture.h"

#include "contentpack/Parallel.h"
#include "contentpack/Picture.h"

#include <algorithm>
#include <cmath>
#include <cstring>

namespace contentpack {

using engine::Pixels;
using engine::Rect;

namespace {

std::string Text(double number)
{
    char text[32];
    std::snprintf(text, sizeof text, "%.7g", number);
    return text;
}

bool Overlap(const Rect& a, const Rect& b)
{
    return a.x < b.x + b.width && b.x < a.x + a.width && a.y < b.y + b.height && b.y < a.y + a.height;
}

std::span<const std::uint8_t> AsBytes(const std::string& text)
{
    return { reinterpret_cast<const std::uint8_t*>(text.data()), text.size() };
}

/// Everything is outlined alike unless it says otherwise.
std::string Outlined(const Place& place)
{
    Chance none("");
    return place.Pieces().Fill(
        R"(<g stroke="{ink}" stroke-width="3" stroke-linejoin="round" stroke-linecap="round">)", {}, none, "outline");
}

} // namespace

PlacePicture::PlacePicture(const Place& owner) : place(owner)
{
    std::vector<const Thing*> all;
    for (const Thing& thing : place.Things()) {
        all.push_back(&thing);
    }
    for (const HiddenItem& item : place.Items()) {
        all.push_back(&item.thing);
    }
    const std::vector<Rect> areas = Measure(all);
    for (std::size_t i = 0; i < all.size(); ++i) {
        const bool isItem = i >= place.Things().size();
        parts.push_back({ all[i], areas[i],
            isItem                      ? With::Everything
                : all[i]->moves.empty() ? With::Still
                                        : With::StillAndMoving });
    }
    std::stable_sort(
        parts.begin(), parts.end(), [](const Part& a, const Part& b) { return a.thing->depth < b.thing->depth; });
    faces = FindFaces();
}

std::string PlacePicture::Document(Rect area, const std::string& content) const
{
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + Text(area.width) + "\" height=\"" + Text(area.height)
        + "\" viewBox=\"" + Text(area.x) + " " + Text(area.y) + " " + Text(area.width) + " " + Text(area.height) + "\">"
        + place.Pieces().Definitions() + content + "</svg>";
}

std::vector<Rect> PlacePicture::Measure(const std::vector<const Thing*>& things) const
{
    std::string content;
    std::vector<std::string> names;
    for (const Thing* thing : things) {
        names.push_back("#thing" + std::to_string(names.size()));
        content += "<g id=\"" + names.back().substr(1) + "\">" + thing->Svg() + "</g>\n";
    }
    return Measure(content, names);
}

std::vector<Rect> PlacePicture::Measure(const std::string& content, const std::vector<std::string>& names) const
{
    const Rect whole { 0, 0, static_cast<float>(Place::Width), static_cast<float>(Place::Height) };
    return MeasureSvg(AsBytes(Document(whole, Outlined(place) + content + "</g>")), names, place.Name());
}

std::vector<PlacePicture::Face> PlacePicture::FindFaces() const
{
    constexpr std::string_view Mark = "class=\"face\"";
    // A point at (0, 0), the feet. Older versions of the drawing library add one to whatever has a stroke without an
    // area, as most eyes are; newer ones don't. With this one, all measure alike.
    constexpr std::string_view Feet = R"(<path stroke="none" d="M0 0h.01v.01Z"/>)";
    std::vector<Face> found;
    std::vector<std::string> names;
    std::string content;
    for (const Part& part : parts) {
        std::string svg = part.thing->Svg();
        for (std::size_t at = svg.find(Mark); at != std::string::npos; at = svg.find(Mark, at)) {
            names.push_back("#face" + std::to_string(names.size()));
            svg.replace(at, Mark.size(), "id=\"" + names.back().substr(1) + "\"");
            svg.insert(svg.find('>', at) + 1, Feet);
            found.push_back({ {}, part.thing });
        }
        content += svg;
    }
    const std::vector<Rect> areas = Measure(content, names);
    for (std::size_t i = 0; i < found.size(); ++i) {
        found[i].area = areas[i];
    }
    return found;
}

double PlacePicture::HiddenShare(Rect area, double depth) const
{
    const Pixels front = DrawFront(depth, area, 0.5);
    double hidden = 0;
    for (std::size_t at = 3; at < front.rgba.size(); at += 4) {
        hidden += front.rgba[at] / 255.0;
    }
    return hidden / (static_cast<double>(front.width) * front.height);
}

bool PlacePicture::CoversFace(Rect area, double depth) const
{
    constexpr float Much = 0.2f;
    return std::any_of(faces.begin(), faces.end(), [&](const Face& face) {
        const Rect covered = face.area.Intersection(area);
        return face.thing->depth < depth && covered.width * covered.height > Much * face.area.width * face.area.height;
    });
}

Pixels PlacePicture::Draw(Rect area, double scale, const std::string& content) const
{
    return DrawSvg(AsBytes(Document(area, content)), scale, place.Name());
}

Pixels PlacePicture::Draw(Rect area, double scale, With with) const
{
    // In strips, so that all cores share the work.
    const int width = static_cast<int>(std::lround(area.width * scale)),
              height = static_cast<int>(std::lround(area.height * scale)), rows = std::clamp(height / 8, 1, 120);
    Pixels picture { width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4) };
    InParallel((height + rows - 1) / rows, [&](std::size_t strip) {
        const int top = static_cast<int>(strip) * rows, count = std::min(rows, height - top);
        const Rect part { area.x, area.y + static_cast<float>(top / scale), static_cast<float>(width / scale),
            static_cast<float>(count / scale) };
        const Pixels drawn = DrawAtOnce(part, scale, with);
        for (int y = 0; y < std::min(count, drawn.height); ++y) {
            std::memcpy(&picture.rgba[static_cast<std::size_t>(top + y) * width * 4],
                &drawn.rgba[static_cast<std::size_t>(y) * drawn.width * 4],
                static_cast<std::size_t>(std::min(width, drawn.width)) * 4);
        }
    });
    return picture;
}

Pixels PlacePicture::DrawAtOnce(Rect area, double scale, With with) const
{
    std::string content = place.Ground() + Outlined(place);
    for (const Part& part : parts) {
        if (part.with <= with && Overlap(part.area, area)) {
            content += part.thing->Svg();
        }
    }
    return Draw(area, scale, content + "</g>");
}

Pixels PlacePicture::DrawInFront(double depth, Rect area, double scale) const
{
    Pixels front = DrawFront(depth, area, scale);
    const Pixels still = DrawAtOnce(area, scale, With::Still);
    for (std::size_t i = 0; i < front.rgba.size(); i += 4) {
        std::memcpy(&front.rgba[i], &still.rgba[i], 3);
        // What one sees through more than half is light or glass: it hides nothing.
        front.rgba[i + 3] = static_cast<std::uint8_t>(std::max(0, 2 * front.rgba[i + 3] - 255));
    }
    return front;
}

/// Without the light and the shadow that those things throw.
Pixels PlacePicture::DrawFront(double depth, Rect area, double scale) const
{
    std::string content = "<style>.shadow,.foam{display:none}</style>" + Outlined(place);
    for (const Part& part : parts) {
        if (part.with == With::Still && part.thing->depth > depth && Overlap(part.area, area)) {
            content += part.thing->Svg();
        }
    }
    return Draw(area, scale, content + "</g>");
}

double PlacePicture::VisibleShare(const Thing& thing) const
{
    constexpr float Reach = 40; // hidden things are small
    const Rect area { thing.foot.x - Reach, thing.foot.y - Reach, 2 * Reach, 2 * Reach };
    const Pixels alone = DrawThing(thing, area, 0.5), front = DrawFront(thing.depth, area, 0.5);
    double all = 0, seen = 0;
    for (std::size_t i = 3; i < alone.rgba.size(); i += 4) {
        all += alone.rgba[i];
        seen += alone.rgba[i] * (255 - front.rgba[i]) / 255.0;
    }
    return all > 0 ? seen / all : 0;
}

std::vector<const Thing*> PlacePicture::WithHiddenFace() const
{
    constexpr double Much = 0.35;
    std::vector<const Thing*> found(faces.size());
    InParallel(faces.size(), [&](std::size_t i) {
        found[i] = HiddenShare(faces[i].area, faces[i].thing->depth) > Much ? faces[i].thing : nullptr;
    });
    std::erase(found, nullptr);
    found.erase(std::unique(found.begin(), found.end()), found.end()); // two may stand together
    return found;
}

Pixels PlacePicture::DrawThing(const Thing& thing, Rect area, double scale) const
{
    return Draw(area, scale, Outlined(place) + thing.Svg() + "</g>");
}

Pixels DrawPieces(const Place& place, double scale)
{
    constexpr int Columns = 12;
    constexpr double Cell = 200;
    std::string content = "<rect width=\"100%\" height=\"100%\" fill=\"#CDE3B0\"/>" + Outlined(place);
    int index = 0;
    for (const auto& [name, piece] : place.Pieces().All()) {
        if (piece.room < 0) {
            continue;
        }
        const double x = (index % Columns + 0.5) * Cell, y = (index / Columns + 0.85) * Cell;
        Chance chance(name);
        content += "<g transform=\"translate(" + Text(x) + " " + Text(y) + ")\">"
            + place.Pieces().Draw(piece, {}, chance) + "</g><text class=\"flat\" x=\"" + Text(x) + "\" y=\""
            + Text(y + 24) + "\" text-anchor=\"middle\" font-size=\"16\" stroke=\"none\">" + name + "</text>";
        ++index;
    }
    const double height = Cell * ((index + Columns - 1) / Columns);
    return DrawSvg(AsBytes("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + Text(Columns * Cell) + "\" height=\""
                       + Text(height) + "\">" + place.Pieces().Definitions() + content + "</g></svg>"),
        scale, place.Name());
}

} // namespace contentpack
