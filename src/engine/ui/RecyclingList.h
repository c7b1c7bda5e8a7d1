#pragma once

#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/ui/ScrollView.h"

#include <map>
#include <vector>

namespace engine {

class RecyclingList;

/// Base of the components that show one entry of a `RecyclingList`.
class ListCell : public Component {
public:
    static void Describe(Type<ListCell>& type);

    int Index() const { return index; } ///< of the entry shown; -1 while waiting to be used again
    /// The list wants the shown entry drawn anew.
    virtual void OnRefresh() { }

private:
    friend class RecyclingList;
    int index = -1;
    Ref<Tracked> model; // what it is a copy of
};

/// What a `RecyclingList` shows. A component implements it.
class ListSource {
public:
    virtual ~ListSource() = default;
    virtual int CellCount(RecyclingList& list) = 0;
    virtual float CellHeight(RecyclingList& list, int index) = 0;
    /// Takes a cell from the list with `TakeCell`, fills it and gives it back.
    virtual Ref<ListCell> CellFor(RecyclingList& list, int index) = 0;
};

/// A vertical list of any length in a scroll view on the same object. Cells exist
/// only for what is near the window; those that leave it are used again.
///
/// A cell that leaves is deactivated. That ends its tasks, so a picture that was still
/// loading for the old entry never appears on the new one.
///
/// What one has jumped to stays in sight when the window changes its height, until somebody scrolls.
class RecyclingList : public Component {
public:
    static void Describe(Type<RecyclingList>& type);

    /// A component that is a `ListSource`. Shows nothing before the first `Reload`.
    void SetSource(const Ref<Component>& value);
    /// A used or a new copy, active and below the content. For `ListSource::CellFor`.
    Ref<ListCell> TakeCell(const Ref<Template>& model);
    Ref<ListCell> TakeCell(const Ref<Object>& model); ///< a copy of an object of the scene

    /// Asks the source for everything anew. 0 shows the top, 1 the bottom.
    void Reload(float place = 0);
    void ReloadInPlace();
    void RefreshVisible();

    void Reveal(int index, float seconds = 0); ///< jumps there, unless the entry is in sight already
    /// Units of the content above the window's upper edge.
    float ScrollDistance() const;
    void SetScrollDistance(float distance);
    float LongestScrollDistance() const;
    /// Puts the entry's upper edge, with the spacing above it, at the window's upper
    /// edge, as far as the list's end allows. Negative: the top.
    void JumpTo(int index, float seconds = 0, Action onEnd = {});
    /// Likewise, but begins at `first` where the window has room for all from there to `last`.
    void JumpWithNeighbours(int first, int index, int last);

    /// Empty when the entry is not shown.
    Ref<ListCell> CellAt(int index) const;
    std::vector<Ref<ListCell>> Cells() const; ///< those shown, in order

    const Ref<ScrollView>& GetScrollView() const { return scrollView; }
    float WindowHeight() const;

    Event<float> onScrolled; ///< with the distance
    Event<Ref<ListCell>> onRecycle; ///< a cell is about to be used again; its index still holds

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    ListSource* Source() const;
    Ref<ListCell> FindSpare(const Ref<Tracked>& model);
    Ref<ListCell> Adopt(const Ref<Object>& copy, const Ref<Tracked>& model);
    void ScrollTo(float goal, float seconds, Action onEnd = {});
    void Measure();
    void ShowAnew(float distance);
    void ShowWhatIsNear();
    void Recycle(const Ref<ListCell>& cell);
    void Place(ListCell& cell);
    void OnMoved(Vector2);

    Ref<Component> source;
    float spacing = 0, insetTop = 0, insetBottom = 0;
    float lookAhead = 200; ///< cells are ready this far beyond the window

    Ref<ScrollView> scrollView;
    std::vector<float> edges { 0 }; // upper edge of each entry, and the end of the last one with its spacing
    std::map<int, Ref<ListCell>> shown;
    std::vector<Ref<ListCell>> spare;
    struct Jump {
        int index = -1, last = -1; // stay in sight
        float distance = -1; // where it led
    };
    Jump lastJump;
    Tween glide; // of that jump
    float shownHeight = -1; // of the window in the last frame
};

} // namespace engine
