#pragma once

#include "core/GameEvent.h"
#include "engine/types/Ref.h"
#include "sdk/ProductSetting.h"

#include <string>

namespace vistoro {

class ViewBase;
enum class ELevelType;
enum class PropsType;

// What happened to the program.

/// The application has the focus and is not paused. Nobody listens yet.
struct GameForegroundEvent : GameEvent { };

/// A view was shown or closed; this one is on top now.
struct ViewChange : GameEvent {
    explicit ViewChange(engine::Ref<ViewBase> topShowView) : topShowView(std::move(topShowView)) { }
    engine::Ref<ViewBase> topShowView;
};

/// The player looks at another screen now.
struct ScreenChange : GameEvent {
    ScreenChange(std::string screenName, std::string className)
        : screenName(std::move(screenName)),
          className(std::move(className))
    {
    }
    std::string screenName, className; ///< as analytics calls them; either may be empty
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

// What the player owns.

struct CoinChangeEvent : GameEvent { };

/// The count of this prop changed.
struct EventPropNumChange : GameEvent {
    explicit EventPropNumChange(PropsType propsType) : propsType(propsType) { }
    PropsType propsType;
};

/// This prop was exchanged in the store.
struct ExchangePropsEvent : GameEvent {
    explicit ExchangePropsEvent(PropsType propsType) : propsType(propsType) { }
    PropsType propsType;
};

struct CompassCountChangedEvent : GameEvent {
    explicit CompassCountChangedEvent(int currentCount) : currentCount(currentCount) { }
    int currentCount;
};

/// A purchase changed the count of magnifiers.
struct EventMagnifiersPropChange : GameEvent { };

/// Magnifiers were bought during a level.
struct EventLevelCollectMagnifiers : GameEvent {
    explicit EventLevelCollectMagnifiers(int count = 1) : count(count) { }
    int count;
};

/// The player has bought something, and has it.
struct EventIAPSuccess : GameEvent {
    explicit EventIAPSuccess(Talvo::ProductSetting product) : product(std::move(product)) { }
    Talvo::ProductSetting product;
};

/// The store has told whether the player subscribes.
struct EventSubscriptionRead : GameEvent {
    explicit EventSubscriptionRead(bool isSubscribed) : isSubscribed(isSubscribed) { }
    bool isSubscribed;
};

/// The energy for challenges got another maximum. Nobody listens yet.
struct EventChallengeMaxEnergyChange : GameEvent { };

// Maps and their lists.

/// The progress came back from the cloud.
struct OnRestoreSuccess : GameEvent { };

/// Progress was restored or unlocked: lists of maps are built anew.
struct EventRestoreProgress : GameEvent { };

/// The level lists of this mode were updated.
struct EventConfigUpdate : GameEvent {
    explicit EventConfigUpdate(ELevelType levelType) : levelType(levelType) { }
    ELevelType levelType;
};

/// The content of this map will be needed soon.
struct EventCacheNextMap : GameEvent {
    EventCacheNextMap(ELevelType type, std::string mapID) : type(type), mapID(std::move(mapID)) { }
    ELevelType type;
    std::string mapID;
};

struct FreeLevelItemSelectedChangedEvent : GameEvent {
    explicit FreeLevelItemSelectedChangedEvent(std::string selectedMapId = {}) : selectedMapId(std::move(selectedMapId))
    {
    }
    std::string selectedMapId;
};

struct VipLevelItemSelectedChangedEvent : GameEvent {
    explicit VipLevelItemSelectedChangedEvent(std::string selectedMapId = {}) : selectedMapId(std::move(selectedMapId))
    {
    }
    std::string selectedMapId;
};

// Inside a level.

/// The player zoomed the picture.
struct EventTouchScale : GameEvent { };

/// Hides the tips above the item list.
struct ResetLevelBottomItemTip : GameEvent { };

struct ResetSuccessLabelEvent : GameEvent { };

/// Shakes the vitality counter.
struct VitalityItemQuiver : GameEvent { };

} // namespace vistoro
