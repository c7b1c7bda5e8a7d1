#pragma once

#include "level_screens/findit/TreasureItemsUI.h"

#include <vector>

namespace engine {
class RectTransform;
class ScrollView;
class Template;
} // namespace engine

namespace vistoro {

/// The strip with an entry for each kind of thing in a Find-it level. It scrolls to entries
/// and lets them change places; the level's screen decides on order and looks.
class TreasureItemsBarUI : public engine::Component {
public:
    static void Describe(engine::Type<TreasureItemsBarUI>& type);

    using Entry = engine::Ref<TreasureItemsUI>;

    void Init(const std::vector<std::string>& names, TreasureItemsUI::ClickAction onButtonClick);
    Entry GetTreasureItemsUI(const std::string& name) const; ///< none for a name without entry
    std::vector<Entry> GetItemList() const; ///< from left to right
    int CanShowItemCount() const; ///< entries that fit into sight

    /// Scrolls until the entry is in sight, then runs the action. Returns the seconds that
    /// takes; 0 and no action for a name without entry.
    float ToLocation(const std::string& name, engine::Action action = {});
    void ViewMoveToLeft(); ///< at once

    /// The entry leaves its place and glides to the one before `follower`, or to the end.
    void MoveEntry(const Entry& entry, const Entry& follower);

    void OnClickToLeftButton() { ScrollTo(0, ArrowSeconds); }
    void OnClickToRightButton() { ScrollTo(1, ArrowSeconds); }

private:
    static constexpr float ArrowSeconds = 0.6f;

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
