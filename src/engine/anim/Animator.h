#pragma once

#include "engine/anim/AnimationClip.h"
#include "engine/scene/Component.h"
#include "engine/types/OrderedMap.h"

namespace engine {

/// A way out of an animator's state.
struct AnimatorExit {
    std::string state; ///< the next one
    std::string when; ///< the parameter that decides; none: the end of the clip alone
    bool is = true; ///< the value that the parameter must have
    bool atEnd = false; ///< not before the clip has played once

    static void Describe(Type<AnimatorExit>& type);
};

struct AnimatorState {
    std::string name;
    Ref<AnimationClip> clip;
    float speed = 1;
    std::vector<AnimatorExit> next; ///< the first one that is open is taken

    static void Describe(Type<AnimatorState>& type);
};

/// Plays clips on its object and those below: one state at a time, and parameters that
/// choose the next one.
///
///     { "type": "Animator", "states": [
///         { "name": "Closed", "clip": "animations/lid-closed", "next": [ { "when": "isOpen", "state": "Open" } ] },
///         { "name": "Open", "clip": "animations/lid-open" } ] }
///
/// Disabled, it leaves everything as it stands; enabled again, it starts with the first
/// state.
class Animator : public Component {
public:
    static void Describe(Type<Animator>& type);

    /// `from`: where in the clip to begin, 0 to 1. An unknown state costs an error line.
    void Play(std::string_view state, float from = 0);
    /// The name of the playing state; empty without any.
    const std::string& State() const;
    /// How much of the clip has played, 0 to 1.
    float Progress() const;

    bool GetBool(const std::string& parameter) const;
    void SetBool(const std::string& parameter, bool value);
    void SetSpeed(float value) { speed = value; } ///< 0 holds the pose

    void OnEnable() override;
    void OnDisable() override;
    void AfterRead() override; ///< bounds the speeds

    static void AdvanceAll(); ///< step 6 of a frame, after the tweens

private:
    void Advance();
    void Enter(std::size_t state, float from);
    void Pass(float seconds); ///< moves on in time and raises the events on the way
    void RaiseEvents(float from, float to, bool withLast);
    void TakeExit();
    void ApplyPose();
    const AnimationClip* Clip() const;

    std::vector<AnimatorState> states;
    OrderedMap<std::string, bool> parameters;
    float speed = 1;

    std::size_t current = 0;
    std::vector<Ref<Object>> targets; ///< of the clip's tracks; looked up when the state has begun
    float time = 0; ///< in the clip
    double lastMoment = 0; ///< on the game's clock
    bool hasPlayedOnce = false;
    int entries = 0; ///< grows with every state entered, so that an event can tell it was left
};

} // namespace engine
