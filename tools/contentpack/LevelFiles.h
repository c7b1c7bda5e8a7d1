#pragma once

#include "contentpack/Cache.h"
#include "contentpack/Movements.h"
#include "contentpack/PairPlaces.h"
#include "contentpack/PlacePicture.h"
#include "engine/assets/BundleWriter.h"
#include "engine/json/Json.h"

namespace contentpack {

/// Turns a place into what the game loads for it: the picture in tiles, the scene with what moves,
/// and for each mode an adapter with its items and the text that says where they are.
///
/// The tiles are flat, yet a hidden thing may be half behind a rock. So wherever something may hide,
/// the scenery in front of that spot is cut out once more and laid over it: `Covers`.
class LevelFiles {
public:
    explicit LevelFiles(const std::filesystem::path& folder);

    /// The names of all files, as the content network knows them.
    static std::vector<std::string> Names(const std::string& map);
    Bytes Make(const std::string& name) const;
    /// The place's small picture alone, in a fraction of the time: nothing needs to be hidden for it.
    static Bytes Thumbnail(const std::filesystem::path& folder);

    /// Hidden things of which less than a third can be seen, and areas that open too late.
    std::vector<std::string> Mistakes() const;

private:
    LevelFiles(const std::filesystem::path& folder, const PlaceSources& sources);

    /// A hidden thing or a spot, in world units.
    struct Placed {
        std::string kind;
        engine::Vector2 position; ///< of its middle
        double turn = 0; ///< degrees, against the clock
        int order = 0;
        engine::Pixels cover; ///< empty: nothing stands in front
        engine::Rect coverArea; ///< in the picture
        double visible = 1; ///< share of it
        std::string moves; ///< it rides on a moving object of the scene
    };
    struct Sprite {
        std::string name;
        engine::Pixels pixels;
        double pixelsPerUnit = 0;
    };

    static engine::Rect ThumbnailArea(const engine::Json& settings);
    std::vector<Placed> Locate(const std::vector<const std::vector<HiddenItem>*>& lists) const;
    void FindCover(const HiddenItem& item, Placed& placed) const;
    engine::Rect KindArea(const std::string& kind) const; ///< around its foot
    engine::Pixels DrawKind(const std::string& kind, double pixelsPerUnit) const;
    engine::Json Names(const std::vector<std::string>& kinds) const;
    std::vector<std::string> Kinds() const; ///< of the main level, in the order of the text

    static void AddAtlas(engine::BundleWriter& bundle, const std::string& name, std::vector<Sprite> sprites);
    void AddItems(engine::BundleWriter& bundle, const std::vector<std::string>& kinds, const std::string& thumbnails,
        std::vector<Sprite> others = {}) const;
    static engine::Json CoverObjects(const std::vector<Placed>& places, std::vector<Sprite>& sprites);
    void AddMovingThings(std::vector<Sprite>& sprites, engine::Json::List& ordinary, engine::Json::List& big) const;
    engine::Json::List MovingItems() const;

    Bytes Map() const;
    Bytes Scene() const;
    Bytes FindItAdapter() const;
    Bytes FindItText() const;
    std::vector<HidingPlace> HidingPlaces() const;
    Bytes Nooks() const;
    Bytes MatchAdapter() const;
    Bytes CoinAdapter() const;
    Bytes Picture(const std::string& name, engine::Rect area, double width) const;

    Place place;
    PlacePicture picture;
    Movements movements;
    engine::Json settings, names;
    std::string hiddenFile; ///< where the place says what it hides
    std::vector<Placed> items, spots, coins;
};

} // namespace contentpack
