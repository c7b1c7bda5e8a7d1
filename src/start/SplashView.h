#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

namespace vistoro {

class MapAsset;

/// The picture that one sees while the game gets ready, with a bar that never claims
/// more than is true. Then it shows the first screen: a new player begins with the
/// first map, everyone else on the home screen.
class SplashView : public engine::Component {
public:
    static void Describe(engine::Type<SplashView>& type);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Task<> WaitAndRoute();
    engine::Task<> PrepareNext();
    void OpenNoviceMap();
    void GoHome();
    static void ShowHome(engine::Action shown);
    engine::Task<> LeaveBehindCurtain();
    void DestroySplash();

    engine::Ref<engine::Slider> slider; ///< 0 to 1
    engine::Ref<engine::Label> sliderText;
    float targetValue = 0.9f; ///< as far as the bar may go
    float addSliderValue = 0.02f; ///< a frame
    bool hasRemoteConfig = false; ///< the publisher's values of this run
    engine::Ref<MapAsset> noviceMap; ///< once its files are being opened
};

} // namespace vistoro
