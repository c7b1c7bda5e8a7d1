#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class Button;
class Label;
} // namespace engine

namespace vistoro {

class HorizontalBgTextLayout;

/// Offers a film for vitality: what it brings, and how many are left today. After the last one it
/// counts down to the next day.
class VitalityFilmButton : public engine::Component {
public:
    static void Describe(engine::Type<VitalityFilmButton>& type);

    engine::Event<> onFilmSeen; ///< the vitality is there

    void Refresh();
    void OnClick();

    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Ref<engine::Button> videoButton;
    engine::Ref<engine::Label> videoVitalityText; ///< what the next one brings
    engine::Ref<HorizontalBgTextLayout> row;
    engine::Ref<engine::Object> pointImage; ///< the badge
    engine::Ref<engine::Label> watchVideoCountText;
    engine::Ref<engine::Object> haveWatchVideoCount, noHaveWatchVideoCount; ///< shown with films left, and without
    engine::Ref<engine::Label> resetTimeText;
};

} // namespace vistoro
