#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace vistoro {

/// What a tap on a thing means. Only `Animation` changes it: such a thing rides on the
/// scenery and is no thing of the level's file.
enum class InteractionEffect { None = 0, Find = 1, Animation = 2, Match = 3, Challenge = 4, Events = 5, Coin = 6 };

/// A thing in a picture that reacts to a tap: the running level judges it.
class InteractionItem : public engine::Component {
public:
    static void Describe(engine::Type<InteractionItem>& type);

    ::vistoro::InteractionEffect InteractionEffect() const { return interactionEffect; }
    void SetInteractionEffect(::vistoro::InteractionEffect value) { interactionEffect = value; }
    /// Runs after the thing was judged. Replaces the last one.
    void SetClickedAction(engine::Action action) { clickedAction = std::move(action); }

    void ShowEffect(); ///< it was tapped

private:
    ::vistoro::InteractionEffect interactionEffect = ::vistoro::InteractionEffect::Find;
    engine::Action clickedAction;
};

} // namespace vistoro
