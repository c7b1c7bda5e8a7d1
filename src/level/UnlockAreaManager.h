#pragma once

#include "core/ComponentSingleton.h"
#include "core/MyRect.h"
#include "engine/assets/Assets.h"

#include <map>
#include <vector>

namespace engine {
class Template;
}

namespace vistoro {

/// Covers the closed quarters of a picture and opens them. The quarters are 1 below left,
/// 2 below right, 3 above left, 4 above right; other numbers are ignored. Callers name the
/// whole set every time: only the covers themselves are remembered here.
class UnlockAreaManager : public ComponentSingleton<UnlockAreaManager> {
public:
    static void Describe(engine::Type<UnlockAreaManager>& type);

    /// What `UnlockMapInit` shows. Reading its pictures takes longer than a frame.
    engine::AssetLoad LoadCovers(bool hasWaves) const;
    /// Covers these quarters of a new picture, with clouds or with waves, and returns what
    /// is open. A tile of the picture measures `tile` world units.
    MyRect UnlockMapInit(const std::vector<int>& lockArea, engine::Vector2 tile, bool hasWaves);
    /// These are open from now on: their covers part, and the camera may go there. `flight`: see `SetArea`.
    MyRect UnlockMapArea(const std::vector<int>& unlockArea, engine::Vector2 tile, float flight = 0);
    /// The same for the camera alone: it may fly over covers that part when it is there.
    MyRect LetCameraInto(const std::vector<int>& unlockArea, engine::Vector2 tile, float flight = 0);
    void ClearUnlockArea(); ///< the level is gone

    bool IsOpen(int area) const { return !covers.contains(area); } ///< nothing covers it
    /// Covers reach a little over the quarters beside theirs.
    bool Hides(engine::Vector2 point) const;
    bool Hides(engine::Vector2 point, int area) const; ///< the cover of this quarter

    static MyRect AreaRect(int area, engine::Vector2 tile);

private:
    void Cover(int area);
    void Uncover(int area);
    static MyRect Around(const std::vector<int>& areas, engine::Vector2 tile);

    engine::Ref<engine::Template> oceanUnlockAnimation, cloudUnlockAnimation;
    std::map<int, engine::Ref<engine::Object>> covers; // still in place, by quarter
    engine::Ref<engine::Object> transformPar; // holds them all, also those that are fading
    bool hasWaves = false;
};

} // namespace vistoro
