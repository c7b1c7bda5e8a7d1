#pragma once

#include "core/ViewBase.h"
#include "store/BannerManager.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class CanvasGroup;
class Image;
class Label;
class LocalizedLabel;
class Sprite;
} // namespace engine

namespace vistoro {

class CoinBar;
class CoinClaim;
class EventsBox;
class RewardChest;

/// For `EventsLevelEndView`.
struct EventsLevelEnd {
    int seconds = 0; ///< of the whole run
    int stars = 0; ///< that it has earned, 1 to 3
    int chests = 0; ///< of its day that were won before
    std::string sceneId; ///< of its last level
};

/// The end of a day of events: its time, its stars, and the chests of the day. Each one whose star
/// the player has for the first time on that day comes to the front and opens.
class EventsLevelEndView : public ViewBase {
public:
    static void Describe(engine::Type<EventsLevelEndView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnHome();

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;
    void Back() override { } ///< nobody leaves the reward behind

private:
    engine::Task<> Present();
    void LightStar(engine::Image& star) const;
    void ShowBoxes(int open);
    engine::Task<> OpenChest(int grade);
    engine::Task<> BringToFront(int grade);
    void Offer(int grade);
    void Collect(int grade, int coins);

    std::vector<engine::Ref<engine::Image>> stars;
    engine::Ref<engine::Sprite> goldenStar, greyStar;
    engine::Ref<engine::Label> timingText;
    engine::Ref<engine::CanvasGroup> day; ///< the panel with the chests of the day
    std::vector<engine::Ref<EventsBox>> boxes;
    engine::Ref<engine::LocalizedLabel> alreadyClaimedText;
    engine::Ref<engine::CanvasGroup> chestPlace; ///< where they open
    engine::Ref<RewardChest> chest; ///< the one whose turn it is
    engine::Ref<CoinBar> coinBar;
    engine::Ref<CoinClaim> claimButtons;
    engine::Ref<engine::Object> homeButton;

    EventsLevelEnd run;
    std::optional<NoBanner> noBanner;
    bool isClaimed = false;
};

} // namespace vistoro
