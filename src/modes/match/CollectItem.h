#pragma once

#include "hud/TreasureItemsUI.h"

namespace vistoro {

/// A pair in the bar of a Match level. A ring around its picture closes by half when the
/// player holds one of the two, and wholly when both are found.
class CollectItem : public TreasureItemsUI {
public:
    static void Describe(engine::Type<CollectItem>& type);

    void OnMatchSelect(); ///< the player holds one of the two
    void OnnMatchRemoveSelect(); ///< and has let go of it
    bool IsSelected() const { return isSelected; }

    void BeginMatch() { isMatched = true; } ///< both are on their way here: the next find is for another entry
    bool IsMatched() const { return isMatched; }
    float ShowMatch(); ///< they have landed; returns the seconds that it shows that

private:
    void SetRing(float amount);

    engine::Ref<engine::Image> matchSelectSchedule; // the ring
    bool isSelected = false, isMatched = false;
};

} // namespace vistoro
