#pragma once

#include "core/ViewBase.h"
#include "engine/ui/RecyclingList.h"
#include "progression/chest/ChestSystem.h"
#include "progression/chest/TreasureChestProgressItem.h"

namespace vistoro {

class CoinLabelView;
struct LevelPopViewCloseEvent;

/// The ladder of chests, the first one at the bottom. The player opens it to look; with data
/// (true, grade, finds in it) it hands over the chest that was just filled, and closes itself
/// when the next one has opened. Meanwhile a tap leads on at once, but nobody gets away without
/// their coins.
class TreasureChestProgressView : public ViewBase, public engine::ListSource {
public:
    static void Describe(engine::Type<TreasureChestProgressView>& type);

    std::string ClassName() const override { return "TreasureChestProgressView"; }
    std::string ViewName() const override { return "treasure_chest_progress"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    const ChestLadderState& Ladder() const { return ladder; }
    void ShowBubbleWindow(const engine::Ref<TreasureChestProgressItem>& item); ///< one at a time

    int CellCount(engine::RecyclingList&) override { return CellNums(); }
    float CellHeight(engine::RecyclingList&, int) override { return RowHeight; }
    engine::Ref<engine::ListCell> CellFor(engine::RecyclingList& list, int index) override;

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override;
    void OnSkip();

private:
    static constexpr float RowHeight = 330;

    static ChestLadderState Now();
    static int CellNums(); ///< the grades and the foot
    static int IndexOf(int grade) { return CellNums() - 1 - grade; }
    engine::Ref<TreasureChestProgressItem> Row(int grade) const;
    float DistanceTo(int grade) const; ///< that brings it into the middle

    void EverySecond();
    engine::Task<> PlayChestFinishAnim();
    void HandOver();
    void OnRewardClosed();
    engine::Task<> GoUp();
    void OnLevelClosed(const LevelPopViewCloseEvent&) { CloseSelf(); }

    engine::Ref<engine::Object> _btnBack;
    engine::Ref<engine::Object> skip; ///< takes every tap while the ladder moves by itself
    engine::Ref<CoinLabelView> _coinLabel;
    engine::Ref<engine::Label> _txtTime;
    engine::Ref<engine::RecyclingList> _scroller;
    engine::Ref<engine::Template> _pfbChestProgressItem, _pfbChestProgressStartItem;

    ChestLadderState ladder;
    bool isPlayAnimation = false; // nobody can leave
    std::optional<ChestReward> reward; // to be handed over
    bool isHandedOver = false;
    engine::Routine presentation; // what a tap cuts short
    engine::Ref<TreasureChestProgressItem> _showBubbleItem;
    std::int64_t _lastShowBubbleTimestamp = 0;
};

} // namespace vistoro
