#pragma once

#include "hud/PictureLevelView.h"

namespace engine {
class Button;
}

namespace vistoro {

class CollectItem;
class MapLevelMatch;
class MatchSelectPoint;
struct MatchSelectEvent;

/// The screen of a Match level. The bar has an entry for each pair that is missing; those
/// of which the player holds one stand in front.
class Level_MatchView : public PictureLevelView {
public:
    static void Describe(engine::Type<Level_MatchView>& type);

    std::string ClassName() const override { return "Level_MatchView"; }

    /// For a pair it is called twice: for one thing, then for the other, which completes the entry.
    void RefreshItems(
        const std::string& name, const engine::Vector2& clickPos, engine::Action success, bool isLastOfPair) override;
    void SetCompletemapText() override;
    float CoinCounterPlace() const override { return 350; } // under what is held

    void OnShow(const ViewDatas& datas) override;

private:
    const MapLevelMatch& Level() const;
    /// The first one of this name whose pair is still missing.
    engine::Ref<CollectItem> EntryOf(const std::string& name) const;

    void InstanceItems() override;
    void OnSelect(const MatchSelectEvent& event);
    void ToFront(const engine::Ref<CollectItem>& entry);
    engine::Task<> Complete(engine::Ref<CollectItem> entry);
    engine::Task<> Begin(); ///< a new player gets the rules first

    engine::Ref<MatchSelectPoint> matchSelectPoint;
    engine::Ref<engine::Button> pauseBtn;
};

} // namespace vistoro
