#pragma once

#include "core/ViewBase.h"

#include <memory>

namespace engine {
class Label;
class LocalizedLabel;
class RawImage;
} // namespace engine

namespace vistoro {

class MainLevel;

/// A premium map belongs to the player now, and may be played at once.
class AdvancedMapUnlockView : public ViewBase {
public:
    static void Describe(engine::Type<AdvancedMapUnlockView>& type);

    std::string ClassName() const override { return "PremiumGetView"; }
    std::string ViewName() const override { return "premium_get"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    /// `isPlay`: the button leads into the map; otherwise it only closes.
    void SetData(const std::string& mapId, const std::shared_ptr<MainLevel>& level, bool isPlay);
    void OnPlay();

    void OnClose() override;

private:
    engine::Ref<engine::Label> titleText;
    engine::Ref<engine::LocalizedLabel> playText;
    engine::Ref<engine::RawImage> mainImage;
    engine::Ref<engine::Object> effect; ///< shown while the view is open

    std::shared_ptr<MainLevel> mainLevel;
    bool isPlay = true;
};

} // namespace vistoro
