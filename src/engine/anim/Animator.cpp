/*
 * Runs each animator as a state machine over clips. Once a frame AdvanceAll calls Advance, which
 * lets Pass move the time and raise events, then TakeExit change the state, then ApplyPose write
 * the tracks. A state entered through an exit therefore shows its pose in the same frame. Events
 * call operations of other components that may call Play or disable the animator, so Enter counts
 * up `entries` and the loops compare it to notice.
 */
#include "engine/anim/Animator.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/scene/SceneLoop.h"
#include "engine/types/Type.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Holds the animators between their OnEnable and OnDisable.
struct AnimatorList {
    CallbackList running;
};

} // namespace

void AnimatorExit::Describe(Type<AnimatorExit>& type)
{
    type.Field("state", &AnimatorExit::state);
    type.Field("when", &AnimatorExit::when);
    type.Field("is", &AnimatorExit::is);
    type.Field("atEnd", &AnimatorExit::atEnd);
}

void AnimatorState::Describe(Type<AnimatorState>& type)
{
    type.Field("name", &AnimatorState::name);
    type.Field("clip", &AnimatorState::clip);
    type.Field("speed", &AnimatorState::speed);
    type.Field("next", &AnimatorState::next);
}

void Animator::Describe(Type<Animator>& type)
{
    type.Base<Component>();
    type.Field("states", &Animator::states);
    type.Field("parameters", &Animator::parameters);
    type.Field("speed", &Animator::speed);
}

void Animator::AfterRead()
{
    constexpr float Fastest = 1000; // scenes are downloaded, too
    speed = std::clamp(speed, 0.0f, Fastest);
    for (AnimatorState& state : states) {
        state.speed = std::clamp(state.speed, 0.0f, Fastest);
    }
}

void Animator::OnEnable()
{
    PerRun<AnimatorList>().running.Add(this);
    // This is fine without states too: Clip then returns null and Advance does nothing.
    Enter(0, 0);
}

void Animator::OnDisable()
{
    PerRun<AnimatorList>().running.Remove(this);
}

void Animator::AdvanceAll()
{
    // The cast is valid only because nothing but animators is added to this list.
    PerRun<AnimatorList>().running.Run(static_cast<void (Component::*)()>(&Animator::Advance));
}

const AnimationClip* Animator::Clip() const
{
    return current < states.size() ? states[current].clip.Get() : nullptr;
}

const std::string& Animator::State() const
{
    static const std::string none;
    return current < states.size() ? states[current].name : none;
}

float Animator::Progress() const
{
    const AnimationClip* clip = Clip();
    return clip != nullptr && clip->length > 0 ? time / clip->length : 0;
}

bool Animator::GetBool(const std::string& parameter) const
{
    const bool* value = parameters.Find(parameter);
    return value != nullptr && *value;
}

void Animator::SetBool(const std::string& parameter, bool value)
{
    parameters[parameter] = value;
}

void Animator::Play(std::string_view state, float from)
{
    // The first state of that name wins, and naming the playing state starts it again. An unknown
    // name leaves the present state running.
    for (std::size_t i = 0; i < states.size(); ++i) {
        if (states[i].name == state) {
            Enter(i, from);
            return;
        }
    }
    Log::Error("The animator of '" + GetObject().Path() + "' has no state '" + std::string(state) + "'");
}

void Animator::Enter(std::size_t state, float from)
{
    current = state;
    const AnimationClip* clip = Clip();
    // `from` is a share of the clip: 0.5 of a clip of 2 seconds starts at second 1.
    time = clip == nullptr ? 0 : std::clamp(from, 0.0f, 1.0f) * clip->length;
    lastMoment = Clock::Time();
    hasPlayedOnce = false;
    // The targets belong to the tracks of the clip just left; ApplyPose looks them up anew when
    // the list is empty.
    targets.clear();
    ++entries;
}

void Animator::Advance()
{
    const double now = Clock::Time();
    const auto passed = static_cast<float>(now - std::exchange(lastMoment, now));
    if (current < states.size()) {
        Pass(passed * speed * states[current].speed);
        if (IsRunning()) { // an event may have switched it off
            TakeExit();
            ApplyPose();
        }
    }
}

void Animator::Pass(float seconds)
{
    const AnimationClip* clip = Clip();
    if (clip == nullptr || clip->length <= 0) {
        // A state without a lasting clip counts as played at once, so exits that wait for the end
        // can open in this frame.
        hasPlayedOnce = true;
        return;
    }
    const int entry = entries;
    // Copied before any event runs, so that the loop below need not read the clip again.
    const float length = clip->length;
    const bool loops = clip->loops;
    constexpr float MostRounds = 20; // in one frame; nobody hears the events of more
    // Whole rounds are dropped and the place in the clip is kept: with a length of 0.5, 12.3
    // seconds become 10 + 0.3.
    if (loops && seconds > MostRounds * length) {
        seconds = MostRounds * length + std::fmod(seconds, length);
    }
    // Goes on piece by piece, each ending at the clip's end at the latest. With length 1, time 0.8
    // and 0.5 seconds to pass, a loop covers 0.8 to 1 and then 0 to 0.3. If an event enters a
    // state, the rest of the time is dropped.
    while (seconds > 0 && entry == entries && IsRunning() && (loops || time < length)) {
        const float from = time, left = length - time;
        const bool ends = seconds >= left;
        const float to = ends ? length : time + seconds;
        seconds = ends ? seconds - left : 0; // not by `to`, which may round to `from`
        hasPlayedOnce |= ends;
        // Set before the events are raised; afterwards it would overwrite the time that a Play in
        // an event has set.
        time = ends && loops ? 0 : to;
        RaiseEvents(from, to, ends);
    }
}

void Animator::RaiseEvents(float from, float to, bool withLast)
{
    // An event may destroy the clip or leave the state.
    const int entry = entries;
    const std::vector<ClipEvent> events = Clip()->events;
    for (const ClipEvent& event : events) {
        // A piece includes its start but not its end, so an event at 0.4 between the pieces 0.3 to
        // 0.4 and 0.4 to 0.5 is raised once, in the second. Only the clip's end is included, as no
        // later piece would catch it.
        if (event.time < from || (withLast ? event.time > to : event.time >= to) || entry != entries) {
            continue;
        }
        bool isKnown = false;
        const auto& components = GetObject().Components();
        for (std::size_t i = 0; i < components.size(); ++i) {
            Component& component = *components[i];
            if (component.Exists()) {
                const TypeInfo& type = component.GetType();
                // An operation for which Guard returns false counts as known too, so it does not
                // also cause the warning below.
                isKnown |=
                    !App::Guard([&] { isKnown |= type.CallOperation(type.fromTracked(&component), event.operation); });
            }
        }
        if (!isKnown) {
            Log::Warning("Nothing on '" + GetObject().Path() + "' knows '" + event.operation + "'");
        }
    }
}

void Animator::TakeExit()
{
    for (const AnimatorExit& exit : states[current].next) {
        // A parameter never set reads as false, so an exit with `is` false is open from the start
        // unless it waits for the end.
        const bool isOpen =
            exit.when.empty() ? hasPlayedOnce : GetBool(exit.when) == exit.is && (!exit.atEnd || hasPlayedOnce);
        if (isOpen) {
            Play(exit.state);
            return;
        }
    }
}

void Animator::ApplyPose()
{
    const AnimationClip* clip = Clip();
    if (clip == nullptr) {
        return;
    }
    // Only the first pose after Enter looks objects up. One that is not found keeps its empty
    // place, so that targets and tracks share their indexes.
    for (std::size_t i = targets.size(); i < clip->tracks.size(); ++i) {
        const std::string& path = clip->tracks[i].object;
        targets.push_back(path.empty() ? Ref<Object>(&GetObject()) : GetObject().Find(path));
    }
    for (std::size_t i = 0; i < clip->tracks.size(); ++i) {
        if (targets[i]) {
            clip->tracks[i].Apply(targets[i], time);
        }
    }
}

} // namespace engine
