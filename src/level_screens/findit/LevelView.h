#pragma once

#include "level/LevelEvents.h"
#include "level/LevelViewBase.h"
#include "level_screens/findit/TreasureItemsBarUI.h"

#include <array>
#include <string>
#include <vector>

namespace engine {
class ObjectPool;
} // namespace engine

namespace vistoro {

class ClickedSuccessLabel;
class CollectTip;
class LevelBanner;
class LevelProgressItem_Horizontal;
class MagnifiersProp;
class MapLevelFindIt;
struct GameQuitEvent;

/// The screen of a Find-it level: how far the player is, the bar with what is to be found,
/// and the props. The bar keeps what can be found now in front, what lies in closed quarters
/// behind it, and what is complete at the end.
class LevelView : public LevelViewBase {
public:
    static void Describe(engine::Type<LevelView>& type);

    engine::Ref<engine::RectTransform> CollectedTransform() const override;
    engine::Ref<MoveEffect> SideWidgets() const override { return _moveEffect; }
    void RefreshItems(const std::string& itemName, const engine::Vector2& clickPos, engine::Action success,
        bool isShowScaleTipAndPassAction) override;
    void ShowLabel(const FoundThing& thing) override;
    void SetCompletemapText() override;
    void SetDisableADButton(bool isInteractable) override;
    void UpBanner() override;
    void DownBanner() override;
    engine::Ref<engine::Object> MagnifierButton() const override;
    engine::Ref<engine::Object> CompassButton() const override;
    /// The bar's entries, for lessons that point at one.
    const engine::Ref<TreasureItemsBarUI>& Bar() const { return treasureItemsBarUI; }

    // Buttons.

    void OnPause(); ///< also the back key
    void OnStore();
    void OnMagnifiersBtnClick();
    bool MagnifyingGlassGuide(); ///< searches without spending one

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { OnPause(); }

private:
    MapLevelFindIt& Level() const;

    void InstanceItems();
    void SetEntryLook(const TreasureItemsBarUI::Entry& entry);
    int Missing(const std::string& name) const;
    engine::Task<> SettleEntry(std::string name, double delay);
    void SortIn(const std::string& name); ///< its place in the lists has changed
    std::string Follower(const std::string& name) const; ///< empty: it is the last one
    void OnButtonClick(const TreasureItemsBarUI::Entry& entry);

    void OnUnlockStage(const OnUnlockStageEvent& event);
    void OnCombo(const ComboEventFindItem&);
    void OnComboFail(const ComboEventFindItemFail&) { comboCount = 0; }
    void OnGameQuit(const GameQuitEvent&);
    void Leave();
    void OnLevelCollectMagnifiers(const EventLevelCollectMagnifiers&) override;

    engine::Ref<LevelBanner> banner;
    engine::Ref<TreasureItemsBarUI> treasureItemsBarUI;
    engine::Ref<LevelProgressItem_Horizontal> _levelProgressItem;
    engine::Ref<ClickedSuccessLabel> _clickedSuccessLabel;
    engine::Ref<engine::ObjectPool> _ClickedSuccessPool;
    engine::Ref<engine::Template> clickedSuccess, comboViewUI;
    engine::Ref<engine::Object> onInitFlyCurveControlPoint; // the first entries fly in from here
    engine::Ref<engine::Label> _mapName;
    engine::Ref<MagnifiersProp> magnifiersProp;
    engine::Ref<CollectTip> collectTip;
    engine::Ref<MoveEffect> _moveEffect;

    // The order of the bar: what is still missing, by the first quarter that holds some.
    std::array<std::vector<std::string>, 4> byArea;
    std::vector<std::string> completeList;
    int comboCount = 0; // finds since the last miss
};

} // namespace vistoro
