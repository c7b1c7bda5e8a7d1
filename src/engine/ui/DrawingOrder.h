#pragma once

#include "engine/render/Painter.h"
#include "engine/types/Matrix.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"

#include <optional>

namespace engine {

class RectMask;

/// Everything that views show, from the back to the front. Drawing goes through it
/// forwards and touches go through it backwards. The tree is walked again only after
/// it has changed.
class DrawingOrder {
public:
    /// A canvas group or the switch of a view, as part of the chain above a graphic.
    struct Group {
        int above = -1;
        Ref<CanvasGroup> group;
        Ref<HitTester> tester;
        CanvasGroup::State state; ///< with all groups above
    };
    /// A window that cuts what lies below it.
    struct Window {
        int above = -1;
        Ref<RectMask> mask;
        Clip clip; ///< what it leaves, with the windows above
    };
    struct Entry {
        Ref<Graphic> graphic;
        Ref<Component> other; ///< one that `DrawsInView`, instead of a graphic
        int group = -1, window = -1; ///< into the lists below
        int sortingOrder = 0;
        Ref<Canvas> canvas;
    };
    struct Hit {
        Ref<Graphic> graphic; ///< none: nothing takes the touch
        bool reacts = false; ///< false: the touch is swallowed
    };

    /// In order, with groups and windows as they are at this moment.
    static DrawingOrder& Current();

    const std::vector<Entry>& Entries() const { return entries; }
    CanvasGroup::State GroupOf(const Entry& entry) const;
    std::optional<Clip> WindowOf(const Entry& entry) const;

    /// The topmost graphic that takes touches at this pixel.
    Hit Find(Vector2 pixel) const;

    // Canvases that are enabled; those without another one above are where the walk begins.
    static void Add(Canvas& canvas);
    static void Remove(Canvas& canvas);

    /// What is drawn, or in which order, is no longer the same.
    static void MarkChanged();
    /// Something looks different or is elsewhere.
    static void MarkMoved();
    /// Grows with every change of either kind.
    static std::uint32_t Version();

private:
    struct Branch;

    void Collect();
    void Collect(Object& object, Branch branch);
    void Settle();

    std::vector<Entry> entries;
    std::vector<Group> groups; // those above come first
    std::vector<Window> windows; // the same
    std::uint32_t seenTree = 0, seenOrder = 0;
};

} // namespace engine
