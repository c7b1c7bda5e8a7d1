#include "contentpack/WhereIsFiles.h"

#include "contentpack/NetworkFolder.h"
#include "contentpack/Nooks.h"
#include "contentpack/Picture.h"
#include "engine/assets/BundleWriter.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace contentpack {

namespace fs = std::filesystem;
using engine::AssetType;
using engine::Json;
using engine::Vector2;
using Members = Json::Members;

namespace {

constexpr float PixelsPerUnit = 100; // as all that lies in a picture
constexpr double DrawingHeight = 128, DrawingWidth = 96; // units of the drawings
constexpr float Height = 1.15f; // of a character, world units: like the people of the pictures
constexpr double PortraitHeight = 640; // pixels
constexpr Vector2 QuarterSize { 21, 34.84f };
constexpr float Spacing = 1.7f; // between two people, world units
constexpr std::size_t SpotsPerQuarter = 6, TwinsPerQuarter = 9;
constexpr float CameraSize = 8;
constexpr Vector2 FirstView { 5, CameraSize + 1 }; // from the middle of a quarter, where its search begins

/// Where every drawing has the hand that holds nothing, and where that is when the character waves.
constexpr std::string_view FreeHand = "L20 98";
constexpr std::array WavingHands { "L18 62", "L9 70" };

/// What lies between the outermost tags.
std::string InnerOf(const std::string& svg)
{
    const std::size_t from = svg.find('>') + 1;
    return svg.substr(from, svg.rfind("</svg>") - from);
}

Json PointOf(Vector2 point)
{
    return Members { { "x", point.x }, { "y", point.y } };
}

} // namespace

WhereIsFiles::WhereIsFiles(const Places& places, const Cache& cache, fs::path folder)
    : places(places),
      cache(cache),
      art(std::move(folder))
{
    for (const fs::path& file : FilesIn(art, ".svg")) {
        const std::string name = file.stem();
        if (!name.ends_with("-twin")) {
            characters.push_back(name);
        }
    }
    std::sort(characters.begin(), characters.end());
}

void WhereIsFiles::Write(vistoro::WhereIsTypesLevelConfig list, const fs::path& folder) const
{
    list.url_base.clear();
    const auto write = [&](const std::string& address, const Bytes& file) {
        UpdateFile(ServerPath(folder, address), file);
    };
    write(list.GetWhereIsBaseAbUrl(), Library());
    for (const auto& level : list.allLevel) {
        if (places.IsWanted(level.mapID)) {
            write(list.GetWhereIsLevelUrl(level.level), Level(level.mapID));
        }
    }
    for (const auto& [name, card] : list.allCard) {
        write(list.GetWhereIsCardUrl(card), Card(name));
    }
}

engine::Pixels WhereIsFiles::Draw(const std::string& drawing, double height) const
{
    return MakePicture(cache, ReadFile(art / (drawing + ".svg")), height / DrawingHeight, drawing);
}

engine::Pixels WhereIsFiles::DrawWaving(const std::string& character, const std::string& hand) const
{
    std::string drawing = ReadText(art / (character + ".svg"));
    for (std::size_t at = 0; (at = drawing.find(FreeHand, at)) != std::string::npos; at += hand.size()) {
        drawing.replace(at, FreeHand.size(), hand);
    }
    return MakePicture(cache, Bytes(drawing.begin(), drawing.end()), PortraitHeight / DrawingHeight, character);
}

Bytes WhereIsFiles::Library() const
{
    engine::BundleWriter bundle("where_is_base");
    Json peoples = Json::Object();
    for (const std::string& name : characters) {
        bundle.AddPicture(name, Draw(name, PortraitHeight).EncodePng());
        for (std::size_t i = 0; i < WavingHands.size(); ++i) {
            bundle.AddPicture(name + "-waves-" + std::to_string(i + 1), DrawWaving(name, WavingHands[i]).EncodePng());
        }
        bundle.AddPicture("people/" + name, Draw(name, Height * PixelsPerUnit).EncodePng(), PixelsPerUnit);
        const std::string look = name + "_1";
        const float width = Height * static_cast<float>(DrawingWidth / DrawingHeight);
        const Json item = Members { { "name", look },
            { "components",
                Json::List { Members { { "type", "SpriteRenderer" }, { "sprite", "people/" + name } },
                    Members { { "type", "BoxCollider" }, { "size", Json::List { width, Height } } },
                    Members { { "type", "InteractionItem" } } } } };
        bundle.AddText(AssetType::Template, look, item.Print());
        peoples.Set(name,
            Members { { "peopleName", name }, { "treasure", Json::List { look } }, { "thumbnail", name },
                { "isRight", name.size() % 2 == 0 } });
    }
    Json names = ReadJson(art / "names.json");
    for (const std::string& name : characters) {
        std::string text = name;
        text[0] = static_cast<char>(std::toupper(text[0]));
        Json translations = names[name];
        translations.Set("en", text);
        names.Set(name, std::move(translations));
    }
    const Json data = Members { { "peoples", peoples }, { "ILDatas", names } };
    bundle.AddText(AssetType::Text, "WhereIsData", data.Print(true));
    return bundle.Finish();
}

Bytes WhereIsFiles::Level(const std::string& map) const
{
    Json::List points, twins, areas;
    engine::BundleWriter bundle(map + "_where_is");
    for (const std::string& name : characters) {
        bundle.AddPicture("twins/" + name, Draw(name + "-twin", Height * PixelsPerUnit).EncodePng(), PixelsPerUnit);
    }
    std::array<std::size_t, 4> counts {};
    std::vector<Vector2> taken;
    const auto hide = [&](const Nook& nook, bool mustBeTwin) {
        const Vector2 place = nook.foot + Vector2 { 0, Height / 2 };
        const std::size_t quarter = (place.x < QuarterSize.x ? 0 : 1) + (place.y < QuarterSize.y ? 0 : 2);
        const auto isNear = [&](Vector2 other) { return (other - place).Length() < Spacing; };
        const bool hasRoom = place.x > 1 && place.x < 2 * QuarterSize.x - 1 && place.y > 1
            && std::abs(place.x - QuarterSize.x) > 2.5f && std::abs(place.y - QuarterSize.y) > 3
            && std::ranges::none_of(taken, isNear);
        const bool isSeenAtOnce = std::abs(std::fmod(place.x, QuarterSize.x) - QuarterSize.x / 2) < FirstView.x
            && std::abs(std::fmod(place.y, QuarterSize.y) - QuarterSize.y / 2) < FirstView.y;
        const bool isTwin = mustBeTwin || counts.at(quarter) >= SpotsPerQuarter; // these may stand in the first view
        if (hasRoom && (isTwin || !isSeenAtOnce) && counts.at(quarter) < SpotsPerQuarter + TwinsPerQuarter) {
            taken.push_back(place);
            ++counts.at(quarter);
            if (!isTwin) {
                points.push_back(Members { { "position", PointOf(place) }, { "rotate", 0 }, { "layer", nook.order } });
            } else {
                const std::string& name = characters[twins.size() % characters.size()];
                twins.push_back(Members { { "name", name },
                    { "transform", Members { { "position", Json::List { place.x, place.y } } } },
                    { "components",
                        Json::List { Members { { "type", "SpriteRenderer" }, { "sprite", "twins/" + name },
                            { "sortingOrder", nook.order } } } } });
            }
        }
    };
    const std::vector<Nook> nooks = NooksOf(places, map, Guest::Person, "whereis");
    for (const Nook& nook : nooks) {
        hide(nook, false);
    }
    if (const auto none = std::ranges::find(counts, 0u); none != counts.end()) {
        throw engine::FormatFailure(
            engine::Format("{}: nobody can hide in quarter {}: hide more there", map, none - counts.begin() + 1));
    }
    for (const Nook& nook : nooks) { // where few can stand outside of the first view
        hide(nook, true);
    }
    for (const int area : { 1, 3, 2, 4 }) {
        const Vector2 middle { QuarterSize.x * (area % 2 == 1 ? 0.5f : 1.5f),
            QuarterSize.y * (area < 3 ? 0.5f : 1.5f) };
        areas.push_back(Members { { "area", area }, { "pos", PointOf(middle) } });
    }
    const Json level = Members { { "unlockArea", std::move(areas) }, { "cameraSiz", CameraSize },
        { "peoplePointOnWhatAnimation", Json::Object() }, { "peoplePoint", std::move(points) } };
    bundle.AddText(AssetType::Text, "WhereIsLevelData", level.Print(true));
    const Json cover = Members { { "name", "Cover" }, { "children", std::move(twins) } };
    bundle.AddText(AssetType::Template, "Cover", cover.Print());
    return bundle.Finish();
}

Bytes WhereIsFiles::Card(const std::string& character) const
{
    constexpr std::array Colors { "#FFD36B", "#9BE0C8", "#A9C8F5", "#F7B0B8", "#CDB6F2", "#F9C08A" };
    const auto color =
        static_cast<std::size_t>(std::find(characters.begin(), characters.end(), character) - characters.begin());
    std::string rays;
    for (int angle = 0; angle < 360; angle += 30) {
        rays += "<path d=\"M225 300 L165 -160 H285 Z\" transform=\"rotate(" + std::to_string(angle) + " 225 300)\"/>";
    }
    const std::string person = InnerOf(ReadText(art / (character + ".svg")));
    const std::string svg = std::string("<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"450\" height=\"550\" "
                                        "viewBox=\"0 0 450 550\"><rect width=\"450\" height=\"550\" fill=\"")
        + Colors.at(color % Colors.size()) + "\"/><g fill=\"#FFFFFF\" fill-opacity=\"0.35\">" + rays
        + "</g><ellipse cx=\"225\" cy=\"498\" rx=\"120\" ry=\"18\" fill=\"#4A2A1C\" fill-opacity=\"0.25\"/>"
          "<g transform=\"translate(57 42) scale(3.5)\" fill=\"none\" stroke=\"#4A2A1C\" stroke-width=\"5\" "
          "stroke-linecap=\"round\" stroke-linejoin=\"round\">"
        + person + "</g></svg>";
    const Bytes file(svg.begin(), svg.end());
    return MakePicture(cache, file, 1, character).EncodePng();
}

} // namespace contentpack
