#pragma once

#include "core/GameTypes.h"
#include "engine/ui/RecyclingList.h"

#include <string>

namespace vistoro {

class ScrollerTopBottomButton;

/// The shelves of one map list: two cards side by side, and as many rows as it takes. It
/// stands on the object of the `RecyclingList` that it fills.
class MapListView : public engine::Component, public engine::ListSource {
public:
    static void Describe(engine::Type<MapListView>& type);

    static constexpr float ViewCellHeight = 633; ///< of a row

    void Init(EMainType eMainType);
    void Refresh(); ///< what the cards say; the list stays where it is
    /// Puts the map's row below the uppermost one. A map that isn't in the list changes nothing.
    void JumpTo(const std::string& mapId);
    void JumpToSelected(); ///< the map that the player chose last
    void RevealSelected(); ///< glides there, unless it is in sight
    static int SelectedPosition(EMainType eMainType); ///< where the list begins to show its maps
    static void FetchPictures(EMainType eMainType); ///< of the cards that the player is about to see

    int CellCount(engine::RecyclingList&) override;
    float CellHeight(engine::RecyclingList&, int) override { return ViewCellHeight; }
    engine::Ref<engine::ListCell> CellFor(engine::RecyclingList& list, int index) override;

private:
    void JumpToPosition(int position);

    engine::Ref<engine::Template> _levelCellViewPrb; // a row
    engine::Ref<ScrollerTopBottomButton> jumpButtons;
    engine::Ref<engine::RecyclingList> list;
    EMainType eMain = EMainType::Free;
};

} // namespace vistoro
