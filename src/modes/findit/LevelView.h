#pragma once

#include "hud/PictureLevelView.h"
#include "level/LevelEvents.h"

#include <array>

namespace vistoro {

class MapLevelFindIt;
struct AreaTipRequestTargetItemEvent;
struct GetRemainTreasureCount;

/// The screen of a Find-it level: how far the player is, the bar with what is to be found,
/// and the props. The bar keeps what can be found now in front, what lies in closed quarters
/// behind it, and what is complete at the end.
class LevelView : public PictureLevelView {
public:
    static void Describe(engine::Type<LevelView>& type);

    void RefreshItems(const std::string& itemName, const engine::Vector2& clickPos, engine::Action success,
        bool isShowScaleTipAndPassAction) override;
    void SetCompletemapText() override;
    bool ShowsProgressAt(const engine::Vector2& pixel) const override;

    void OnShow(const ViewDatas& datas) override;

private:
    MapLevelFindIt& Level() const;

    void InstanceItems() override;
    bool MayLeave() const override; ///< not in the first lesson
    std::vector<int> HintedAreas(const std::string& name) const override;
    void SetEntryLook(const Entry& entry);
    int Missing(const std::string& name) const;
    bool HasMore(const std::string& name) const; ///< in quarters that are open
    engine::Task<> SettleEntry(std::string name, double delay, bool isLast);
    std::vector<std::string>& HomeOf(const std::string& name); ///< the list it belongs to now
    void SortIn(const std::string& name); ///< its place in the lists has changed
    std::string Follower(const std::string& name) const; ///< empty: it is the last one

    void OnUnlockStage(const OnUnlockStageEvent& event);
    void OnEntryWanted(const AreaTipRequestTargetItemEvent& event);
    void OnGetRemainTreasureCount(const GetRemainTreasureCount& event);
    void OnCombo(const ComboEventFindItem&);
    void OnComboFail(const ComboEventFindItemFail&) { comboCount = 0; }

    engine::Ref<engine::Template> comboViewUI;
    engine::Ref<engine::Object> miniMap;

    // The order of the bar: what is still missing, by the first quarter that holds some.
    std::array<std::vector<std::string>, 4> byArea;
    std::vector<std::string> completeList;
    int comboCount = 0; // finds since the last miss
    engine::Ref<engine::Object> combo; // on the screen
};

} // namespace vistoro
