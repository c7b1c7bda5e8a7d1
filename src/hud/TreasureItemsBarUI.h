#pragma once

#include "hud/TreasureItemsUI.h"

#include <vector>

namespace engine {
class RectTransform;
class ScrollView;
class Template;
} // namespace engine

namespace vistoro {

/// The strip with an entry for each thing to find. It scrolls to entries, lets them change
/// places and go; the level's screen decides on order and looks.
class TreasureItemsBarUI : public engine::Component {
public:
    static void Describe(engine::Type<TreasureItemsBarUI>& type);

    using Entry = engine::Ref<TreasureItemsUI>;

    /// Fills the bar anew.
    void Init(const std::vector<std::string>& names, TreasureItemsUI::ClickAction onButtonClick);
    Entry GetTreasureItemsUI(const std::string& name) const; ///< the first one; none for a name without entry
    std::vector<Entry> GetItemList() const; ///< from left to right
    int CanShowItemCount() const; ///< entries that fit into sight, a cut one included

    /// Scrolls until the entry is in sight, then runs the action. Returns the seconds that
    /// takes; 0 and no action for no entry.
    float ToLocation(const Entry& entry, engine::Action action = {});
    void ViewMoveToLeft(); ///< at once

    /// The entry shrinks away, and the others close the gap.
    void RemoveEntry(const Entry& entry);

    /// The entry leaves its place and glides to the one before `follower`, or to the end.
    void MoveEntry(const Entry& entry, const Entry& follower);

    void OnClickToLeftButton() { ScrollTo(0, ArrowSeconds); }
    void OnClickToRightButton() { ScrollTo(1, ArrowSeconds); }

private:
    static constexpr float ArrowSeconds = 0.6f;

    float EntriesInSight() const;
    void ScrollTo(float position, float seconds, engine::Action action = {});
    void HideOffScreen(engine::Vector2 position);
    void RefreshHideOffScreen();

    engine::Ref<engine::RectTransform> instantiateItemFather;
    engine::Ref<engine::Template> instantiateItemOr;
    engine::Ref<engine::ScrollView> scrollRect;
    engine::Ref<engine::Object> leftButton, rightButton;
    float moveSpeedV = 15; // of a travelling entry, interface units a second
    float scaleTime = 1; // seconds in which gaps open and close
    float slotWidth = 1;
};

} // namespace vistoro
