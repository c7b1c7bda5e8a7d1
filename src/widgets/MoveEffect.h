#pragma once

#include "core/GameEvent.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Component.h"

#include <map>
#include <set>
#include <vector>

namespace engine {
class RectTransform;
}

namespace vistoro {

/// Takes a widget out of the columns at a level's edges. Raised by whoever closes it.
struct MoveEffectRemoveTransform : GameEvent {
    explicit MoveEffectRemoveTransform(engine::Ref<engine::RectTransform> item) : item(std::move(item)) { }
    engine::Ref<engine::RectTransform> item;
};

/// The small widgets along the left and right edge of a level: it stacks them into two
/// columns and slides them out when the picture needs the room.
///
/// They move together, except for two kinds. One that wants attention comes (or goes)
/// alone for a moment and then joins the others, wherever these are by then. One that is
/// excluded keeps the place where it was last put.
class MoveEffect : public engine::Component {
public:
    using Widget = engine::Ref<engine::RectTransform>;

    /// The slots, from top to bottom.
    enum class LeftSort { Home, Store, VitalityCountItem, BigLevelViewItem };
    enum class RightSort { Setting, ContinuousTaskViewUI, loadLevelQuestUI, Chest, RadarBoxTimeButtonWidget };
    enum class ShowType {
        show, ///< at its place on the screen
        center, ///< on its way
        hid, ///< at its place beyond the edge
    };

    static void Describe(engine::Type<MoveEffect>& type);

    /// Puts the widget into the column, on the screen. One that held the slot stays where it is.
    void AddTransform(const Widget& item, LeftSort sort) { AddTo(sortedListLeft, item, static_cast<int>(sort)); }
    void AddTransform(const Widget& item, RightSort sort) { AddTo(sortedListRight, item, static_cast<int>(sort)); }
    void SetTransformPos(const Widget& item, bool isShow); ///< without sliding
    void SetDotOverallMove(const Widget& item) { dontOverallMove.insert(item); } ///< excludes it

    void OverallMove(bool isShow); ///< all that move together
    bool OveralIsShow() const { return overalIsShow; }
    void ItemMoveInScreen(const Widget& item);
    void ItemMoveOutScreen(const Widget& item);
    /// Moves one widget alone. Once it has arrived the action runs, and after that time
    /// (seconds) it joins the others. A second call takes the place of the first, action included.
    void OnlyItemMove(const Widget& item, bool isShow, engine::Action action, float returnTime);
    bool IsShow(const Widget& item);
    /// Ends everything that moves or waits, and counts all as shown. They stay where they
    /// are until the next move.
    void ResetPos();

    engine::Vector3 GetWorldSpacePosition(const Widget& item, bool isShow) const;
    ShowType GetTransformShowType(const Widget& item) const;

    void OnCreate() override;
    void OnStart() override;

private:
    struct ByIdentity {
        bool operator()(const Widget& a, const Widget& b) const { return a.Identity() < b.Identity(); }
    };
    template <class T> using PerWidget = std::map<Widget, T, ByIdentity>;
    using Column = std::map<int, Widget>; // by slot

    struct SortItemClassLeft {
        Widget transform;
        LeftSort sort = LeftSort::Home;
        static void Describe(engine::Type<SortItemClassLeft>& type);
    };
    struct SortItemClassRight {
        Widget transform;
        RightSort sort = RightSort::Setting;
        static void Describe(engine::Type<SortItemClassRight>& type);
    };

    void AddTo(Column& column, const Widget& item, int slot);
    void OnRemove(const MoveEffectRemoveTransform& event);
    const Column* ColumnOf(const Widget& item) const; // null: in none
    engine::Vector3 SlotPosition(const Widget& item, bool isShow) const; // by the sizes of now
    void SetPos(const Widget& item, bool isShow);
    void Place(const Widget& item, bool isShow);
    void PlaceAgain(const Column& column, const Widget& except = {});
    engine::Task<> PlaceWhenReady(Widget item, bool isShow);
    engine::Task<> BecomeReady();
    engine::Tween Slide(const Widget& item, bool isShow);
    void ReturnAfter(const Widget& item, float seconds);
    void StopMoves(const Widget& item);
    void DeleteNull(); // forgets widgets that no longer exist

    engine::Ref<engine::RectTransform> standardRectView; // the columns hang from its upper corners
    // Canvas units.
    float topOffset = 100; // above the first widget
    float centerLineOffset = 130; // from the edge to the middle of the column
    float itemSpace = 20;
    float moveTime = 0.5f; // seconds
    std::vector<SortItemClassLeft> lefts; // those that are there from the start
    std::vector<SortItemClassRight> rights;

    Column sortedListLeft, sortedListRight;
    bool overalIsShow = true;
    PerWidget<engine::Tween> aloneMoveTransforms; // its slide, then the wait for its return
    std::set<Widget, ByIdentity> dontOverallMove;
    PerWidget<bool> itemStatus; // whether it was last placed on the screen
    PerWidget<engine::Tween> slides;
    bool isRead = false; // sizes are final from the third frame on
};

} // namespace vistoro
