#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"
#include "store/BannerManager.h"

#include <optional>
#include <string>

namespace engine {
class Label;
} // namespace engine

namespace vistoro {

class CoinBar;
class CoinClaim;
class FinishedPicture;

/// For `PassLevelRewardView`: which map was passed, and how.
struct PassLevelRewardViewData {
    bool firstTimePass = false; ///< in this mode
    std::string mapId;
    std::string nextMapID; ///< the one after it in its list; may be empty
    int mapViewIndex = -1; ///< its place there
    EMainType eMainType = EMainType::Free;
    ELevelType levelType = ELevelType::Find_It; ///< or `Match`
};

/// The reward for a passed level: the picture goes into its frame, a chest opens, and its coins
/// fly to the player's own. Then home, after a first pass by way of the finished picture.
class PassLevelRewardView : public ViewBase {
public:
    static void Describe(engine::Type<PassLevelRewardView>& type);

    std::string ClassName() const override { return "PassLevelRewardView"; }
    std::string ViewName() const override { return "pass_level_reward"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::Fade; } ///< home appears behind it

    void OnShow(const ViewDatas& datas) override; ///< with `PassLevelRewardViewData`
    void Back() override { } ///< nobody leaves the reward behind

private:
    engine::Task<> Present();
    void FramePicture() const;
    void Collect(int coins);
    engine::Task<> Leave();

    engine::Ref<FinishedPicture> picture;
    engine::Ref<CoinBar> coinBar;
    engine::Ref<engine::Object> getCoinImage; ///< the coins in the chest
    engine::Ref<engine::Label> imageCoinText; ///< their number, above it
    engine::Ref<engine::RectTransform> stage; ///< picture and chest; they move up for a second button
    engine::Ref<engine::RectTransform> owl; ///< on the stage, at first where the level has left it
    engine::Ref<CoinClaim> claimButtons;

    PassLevelRewardViewData thisViewData;
    int defCoinCount = 0;
    std::optional<NoBanner> noBanner;
};

} // namespace vistoro
