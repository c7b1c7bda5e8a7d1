#pragma once

#include "contentpack/Place.h"
#include "engine/render/Texture.h"

namespace contentpack {

/// Draws a place, whole or in parts. Areas are in the picture's units from its top left.
class PlacePicture {
public:
    enum class With { Still, StillAndMoving, Everything }; ///< what is hidden comes last

    explicit PlacePicture(const Place& place);

    engine::Pixels Draw(engine::Rect area, double scale, With with) const;
    /// The still picture cut out along what stands in front of `depth`: laid over an item it covers the
    /// item as the scenery does, and shows nowhere else.
    engine::Pixels DrawInFront(double depth, engine::Rect area, double scale) const;
    /// How much of a thing among the scenery can be seen, 0 to 1.
    double VisibleShare(const Thing& thing) const;
    /// How much of an area is hidden by what stands in front of `depth`, 0 to 1.
    double HiddenShare(engine::Rect area, double depth) const;
    /// Whether what fills this area would cover the face of somebody behind it.
    bool CoversFace(engine::Rect area, double depth) const;
    /// People whose face is behind something else.
    std::vector<const Thing*> WithHiddenFace() const;
    /// One thing alone.
    engine::Pixels DrawThing(const Thing& thing, engine::Rect area, double scale) const;
    /// What each of these things covers.
    std::vector<engine::Rect> Measure(const std::vector<const Thing*>& things) const;

private:
    struct Part {
        const Thing* thing;
        engine::Rect area;
        With with; ///< the first drawing that has it
    };
    struct Face {
        engine::Rect area; ///< down to the feet, so that nothing hides the body either
        const Thing* thing;
    };
    std::vector<Face> FindFaces() const;
    std::vector<engine::Rect> Measure(const std::string& content, const std::vector<std::string>& names) const;
    std::string Document(engine::Rect area, const std::string& content) const;
    engine::Pixels DrawFront(double depth, engine::Rect area, double scale) const;
    engine::Pixels DrawAtOnce(engine::Rect area, double scale, With with) const;
    engine::Pixels Draw(engine::Rect area, double scale, const std::string& content) const;

    const Place& place;
    std::vector<Part> parts; ///< far ones first
    std::vector<Face> faces;
};

/// All pieces of a place side by side with their names, each in several variants.
engine::Pixels DrawPieces(const Place& place, double scale);

} // namespace contentpack
