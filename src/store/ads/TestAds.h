#pragma once

#include "core/Standstill.h"
#include "engine/scene/Component.h"

#include <optional>

namespace engine {
class Button;
class Image;
class Label;
class Slider;
} // namespace engine

namespace Talvo {
struct AdInfo;
}

namespace vistoro {

/// Draws the ads of the stand-in that serves them on this machine, and says on each what it is. As under
/// any ad, the game stands still meanwhile.
///
/// A film may be left after some seconds; its reward comes at its end, and then it closes by itself.
class TestAds : public engine::Component {
public:
    static void Describe(engine::Type<TestAds>& type);

    void OnCreate() override;
    void OnUpdate() override;
    void OnDestroy() override;

private:
    void OpenFilm(const Talvo::AdInfo& ad);
    void CloseFilm();
    void ShowProgress();
    void ShowBanner(bool isVisible, const engine::Color& color);

    engine::Ref<engine::Object> film, lens;
    engine::Ref<engine::Label> countdown, promise; ///< seconds to go; what the player gets for them
    engine::Ref<engine::Slider> progress;
    engine::Ref<engine::Button> close, poster;

    engine::Ref<engine::Object> banner;
    engine::Ref<engine::Image> strip;
    engine::Ref<engine::Button> bannerButton;

    bool isPlaying = false;
    bool hasReward = false, isSeen = false;
    double time = 0, length = 0; // seconds
    std::optional<Standstill> standstill;
};

} // namespace vistoro
