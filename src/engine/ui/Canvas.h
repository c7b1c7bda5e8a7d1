#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/RectTransform.h"

#include <limits>

namespace engine {

/// The sheet that views lie on. A canvas without another one above it fits itself
/// to the screen: 1080 units wide on every device, as high as the screen's shape
/// asks for, filling the interface camera's view.
///
/// A canvas further down lifts its object out of the tree's drawing order. It can be
/// added and removed at any time; removed, the object is back in its old place.
/// Disabled, it hides everything on it, which stays active.
class Canvas : public Component {
public:
    static void Describe(Type<Canvas>& type);

    static constexpr float Width = 1080;
    static constexpr float PixelsPerUnit = 100; ///< of sprites drawn one pixel a unit
    static float Height(); ///< 1920 at 9:16
    static float NotchHeight(); ///< at the upper edge; 0 without one
    static float WorldUnitsPerUnit();

    /// A new root with a canvas that fills the screen.
    static Ref<Object> Create(std::string name = "Canvas");
    /// The nearest one on the object or above it.
    static Ref<Canvas> Of(const Object& object);

    /// Counts over the whole interface, not only among siblings: higher is above.
    int SortingOrder() const { return sortingOrder; }
    void SetSortingOrder(int value);
    static constexpr int ParentsOrder = std::numeric_limits<int>::min(); ///< drawn at its place in the tree

    /// Off, touches go through everything on this canvas.
    bool TakesTouches() const { return takesTouches; }
    void SetTakesTouches(bool value) { takesTouches = value; }

    void AfterRead() override { Fit(); }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Fit();

    int sortingOrder = ParentsOrder;
    bool takesTouches = true;
};

} // namespace engine
