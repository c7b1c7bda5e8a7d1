#pragma once

#include "core/GameEvent.h"
#include "engine/types/Ref.h"

namespace vistoro {

class ViewBase;

/// The application has the focus and is not paused.
struct GameForegroundEvent : GameEvent { };

/// A view was shown or closed; this one is on top now.
struct ViewChange : GameEvent {
    explicit ViewChange(engine::Ref<ViewBase> topShowView) : topShowView(std::move(topShowView)) { }
    engine::Ref<ViewBase> topShowView;
};

/// The background music was muted or unmuted.
struct SetBgMuteEvent : GameEvent {
    explicit SetBgMuteEvent(bool isMute) : isMute(isMute) { }
    bool isMute;
};

/// Texts are to be translated again.
struct EventChangeLanguage : GameEvent { };

/// The space that is kept free for the banner may have changed.
struct UpdateBannerHeightEvent : GameEvent { };

/// The player zoomed the picture.
struct EventTouchScale : GameEvent { };

/// Hides the tips above the item list.
struct ResetLevelBottomItemTip : GameEvent { };

struct ResetSuccessLabelEvent : GameEvent { };

/// Shakes the vitality counter.
struct VitalityItemQuiver : GameEvent { };

} // namespace vistoro
