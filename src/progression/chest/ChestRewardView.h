#pragma once

#include "core/GameEvent.h"
#include "core/ViewBase.h"
#include "progression/chest/ChestSystem.h"
#include "widgets/RewardChest.h"

namespace engine {
class Image;
}

namespace vistoro {

class CoinBar;
class CoinClaim;
struct LevelPopViewCloseEvent;

/// A chest is being handed over, or that has just ended.
struct ChestHandOverEvent : GameEvent {
    explicit ChestHandOverEvent(bool isRunning) : isRunning(isRunning) { }
    bool isRunning;
};

/// Hands over a filled chest: it comes to the front from where the player has seen it, opens, and
/// its coins fly to the player's own. Shown with the `ChestReward` and that small picture of it.
///
/// Whoever leaves without the coins finds the chest again in the next level.
class ChestRewardView : public ViewBase {
public:
    static void Describe(engine::Type<ChestRewardView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { }

protected:
    virtual ChestPicture::Look Look(int grade) const = 0;
    virtual engine::Tween FlyIn(engine::Transform& box, const engine::Vector3& goal) const = 0;

private:
    engine::Task<> Present(engine::Ref<engine::RectTransform> from);
    void Offer();
    void ShowPaid(int before, int coins);
    void OnLevelClosed(const LevelPopViewCloseEvent&) { CloseSelf(); }

    engine::Ref<engine::Image> mask; ///< darkens what lies behind
    engine::Ref<RewardChest> chest;
    engine::Ref<CoinBar> coinBar;
    engine::Ref<CoinClaim> claim;

    ChestReward reward;
};

/// For a chest that waited for its player: see `LevelChestWidget`.
class ChestView : public ChestRewardView {
public:
    static void Describe(engine::Type<ChestView>& type);
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }

protected:
    ChestPicture::Look Look(int grade) const override;
    engine::Tween FlyIn(engine::Transform& box, const engine::Vector3& goal) const override;
};

/// For a chest on the ladder, above which it flies in a curve: see `TreasureChestProgressView`.
class ChestNoBgView : public ChestRewardView {
public:
    static void Describe(engine::Type<ChestNoBgView>& type);
    EViewLayer ViewLayer() const override { return EViewLayer::TransitionLayer; }

protected:
    ChestPicture::Look Look(int grade) const override;
    engine::Tween FlyIn(engine::Transform& box, const engine::Vector3& goal) const override;

private:
    engine::Ref<engine::Object> centerPoint; ///< bends the flight
};

} // namespace vistoro
