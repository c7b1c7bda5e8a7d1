#pragma once

#include "widgets/LevelScreen.h"

namespace engine {
class Sprite;
class Template;
} // namespace engine

namespace vistoro {
class CoinBar;
class CoinLabelView;
} // namespace vistoro

namespace showcase {

/// The game's small joys at the press of a button, without playing a level for them. The
/// page pretends to be a level's screen, since some of them look for one.
class EffectsPage : public vistoro::LevelScreen {
public:
    static void Describe(engine::Type<EffectsPage>& type);

    // Each of the page's buttons calls one of these.
    void PayReward(); ///< as on the reward screen
    void PayQuest(); ///< as when a quest pays during a level
    void Find(); ///< a find flies to the counter
    void Miss();
    void Ring(); ///< on and off
    void PopBalloon();
    void Swarm();
    void GetProps(); ///< as after a bag was bought

    std::string ClassName() const override { return "effects"; }
    std::string ViewName() const override { return "effects"; }
    vistoro::EViewLayer ViewLayer() const override { return vistoro::EViewLayer::LevelLayer; }
    vistoro::EViewShow ViewShow() const override { return vistoro::EViewShow::None; }
    vistoro::EViewClose ViewClose() const override { return vistoro::EViewClose::None; }
    engine::Ref<engine::Object> CompassButton() const override { return compass; }
    engine::Ref<engine::Object> MagnifierButton() const override { return magnifier; }

    void OnStart() override;

private:
    engine::Task<> PayQuestAsync();
    engine::Vector3 Place(float x, float y) const; ///< of the interface's world, in canvas units from the centre

    engine::Ref<vistoro::CoinBar> coinBar;
    engine::Ref<engine::Object> balloon; ///< the thing in the picture
    engine::Ref<engine::Object> compass, magnifier;
    engine::Ref<engine::Template> success, miss, burst;
    engine::Ref<engine::Sprite> found;
    int coins = 100;
    bool hasRing = false;
};

} // namespace showcase
