#pragma once

#include "core/GameEvent.h"
#include "core/GameTypes.h"
#include "engine/types/Callback.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace engine {
class Object;
}

namespace vistoro {

class LevelViewBase;

// What levels tell everyone else. Features that live beside the picture (chests, quests,
// props) listen here, so that the level engine need not know them.

/// The level begins to unload: its popups close themselves.
struct LevelPopViewCloseEvent : GameEvent { };

/// The level's scenes and bundles are gone. Nobody listens yet.
struct UnLoadLeveledEvent : GameEvent { };

/// A level's screen is up, or goes; widgets beside the picture come and go with it.
struct LevelViewShowEvent : GameEvent {
    explicit LevelViewShowEvent(engine::Ref<LevelViewBase> view) : view(std::move(view)) { }
    engine::Ref<LevelViewBase> view;
};
struct LevelViewCloseEvent : GameEvent {
    explicit LevelViewCloseEvent(engine::Ref<LevelViewBase> view) : view(std::move(view)) { }
    engine::Ref<LevelViewBase> view;
};

/// A thing was found or left the picture: marks on it go.
struct NewRadarItemEvent : GameEvent {
    explicit NewRadarItemEvent(engine::Ref<engine::Object> item) : Transform(std::move(item)) { }
    engine::Ref<engine::Object> Transform;
};

/// Something was found, or a pair matched.
struct OnFindItemEventSuccess : GameEvent { };
struct OnFindItemLevelQuest : GameEvent {
    OnFindItemLevelQuest(
        std::string nameId, GameType gameType, std::vector<engine::Vector3> findItemPoss, int findCount)
        : nameId(std::move(nameId)),
          gameType(gameType),
          findItemPoss(std::move(findItemPoss)),
          findCount(findCount)
    {
    }
    std::string nameId; ///< its kind
    GameType gameType;
    std::vector<engine::Vector3> findItemPoss;
    int findCount; ///< so far in this play, this one included
};

/// The player is about to leave the level, which `leave` does. A feature that wants to ask
/// first takes it out, and runs it when the answer is yes.
struct LevelLeaveEvent : GameEvent {
    explicit LevelLeaveEvent(engine::Action& leave) : leave(leave) { }
    engine::Action& leave;
};

/// A find is about to be shown. `success` is what follows it, such as the end of the level:
/// a feature that wants the player's eyes first (a chest that opens) takes it out and runs
/// it when it is done.
struct FindFeedbackEvent : GameEvent {
    FindFeedbackEvent(GameType gameType, const engine::Vector3& position, engine::Action& success)
        : gameType(gameType),
          position(position),
          success(success)
    {
    }
    GameType gameType;
    engine::Vector3 position; ///< in the interface
    engine::Action& success;
};

/// After each find of a Find-it level, when everything about it is settled.
struct LevelQuestOpenEvent : GameEvent { };
struct GigOnFindItem : GameEvent {
    GigOnFindItem(bool isFinditMod, int findCount) : isFinditMod(isFinditMod), findCount(findCount) { }
    bool isFinditMod;
    int findCount;
};

/// Something was found; one after the other they make a combo.
struct ComboEventFindItem : GameEvent { };
/// A tap hit nothing.
struct ComboEventFindItemFail : GameEvent { };
struct ContinuousTaskClickError : GameEvent { };

/// An ad in a level was seen, and has filled the vitality.
struct VitalityRefilledByAdEvent : GameEvent { };

/// The player touched the picture; the radar's button folds in.
struct NewRadarPropTouchEvent : GameEvent { };

/// This area of the picture has opened.
struct OnUnlockStageEvent : GameEvent {
    explicit OnUnlockStageEvent(int unlockAreaNum) : unlockAreaNum(unlockAreaNum) { }
    int unlockAreaNum;
};

/// The buttons at the edge of a level's screen, from the right.
enum class PropType { MagnifiersProp = 0, CompassProp = 1, NewRadarProp = 2 };

/// This prop has its button from now on.
struct PropBarShowPropTypeEvent : GameEvent {
    PropBarShowPropTypeEvent(PropType propType, bool isShowAnimation)
        : propType(propType),
          isShowAnimation(isShowAnimation)
    {
    }
    PropType propType;
    bool isShowAnimation;
};

/// The idle hint: the player did something, or has been idle for long.
struct PropertyHintRest : GameEvent { };
struct ShowPropertyHint : GameEvent { };

/// In a Match level: the player holds other things than before. The screen shows it, and
/// hints look for something else.
struct MatchSelectEvent : GameEvent {
    explicit MatchSelectEvent(std::vector<std::string> names) : names(std::move(names)) { }
    std::vector<std::string> names; ///< the newest last
};

/// A Find-it or Match map was passed.
struct OnPassFinditModEvent : GameEvent { };
struct WhereIsPassEvent : GameEvent { }; ///< the character was found in every quarter
/// The last level of a day of events was passed.
struct EventsPassEvent : GameEvent {
    explicit EventsPassEvent(std::string sceneId) : sceneId(std::move(sceneId)) { }
    std::string sceneId; ///< of that level
};
struct OnPassMatchModEvent : GameEvent { };
struct CompleteTaskOnPassMap : GameEvent { };

} // namespace vistoro
