#pragma once

#include "core/ViewBase.h"
#include "store/BannerManager.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Image;
class Label;
class LocalizedLabel;
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

class CoinBar;
class CoinClaim;
class RewardChest;

/// For `EventsLevelEndView`.
struct EventsLevelEnd {
    int seconds = 0; ///< of the whole run
    int stars = 0; ///< that it has earned, 1 to 3
    int chests = 0; ///< of its day that were won before
    std::string sceneId; ///< of its last level
};

/// The end of a day of events: its time, its stars, and a chest for each star that the player
/// has for the first time on that day.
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
    engine::Task<> OpenChest(int grade);
    void Collect(int grade, int coins);
    void ShowDay();

    std::vector<engine::Ref<engine::Image>> stars;
    engine::Ref<engine::Sprite> goldenStar, greyStar;
    engine::Ref<engine::Label> timingText;
    engine::Ref<engine::Template> chest; ///< springs open by itself
    engine::Ref<engine::Object> chestPlace;
    engine::Ref<CoinBar> coinBar;
    engine::Ref<CoinClaim> claimButtons;

    engine::Ref<engine::Object> phase3; ///< the chests of the day
    std::vector<engine::Ref<engine::Image>> boxes;
    engine::Ref<engine::Sprite> boxOpen, boxClose;
    engine::Ref<engine::LocalizedLabel> alreadyClaimedText;

    EventsLevelEnd run;
    std::optional<NoBanner> noBanner;
    engine::Ref<RewardChest> reward; // the chest that is open
    bool isClaimed = false;
};

} // namespace vistoro
