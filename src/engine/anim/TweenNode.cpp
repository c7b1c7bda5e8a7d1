#include "engine/anim/TweenNode.h"

#include "engine/app/App.h"

#include <algorithm>
#include <limits>

namespace engine {

bool TweenNode::Moves(const Tracked* target) const
{
    return std::any_of(targets.begin(), targets.end(), [&](const auto& own) { return own == target; });
}

bool TweenNode::IsOrphaned() const
{
    return std::any_of(targets.begin(), targets.end(), [](const auto& target) { return !target; });
}

double TweenNode::Length() const
{
    return loops < 0 ? std::numeric_limits<double>::infinity() : delay + duration * loops;
}

void TweenNode::Notify(const std::vector<Action>& notices)
{
    for (std::size_t i = 0; i < notices.size(); ++i) { // a notice may add another
        const Action notice = notices[i];
        App::Guard([&] { notice(); });
    }
}

void TweenNode::MoveTo(double time)
{
    if (IsOver() || IsOrphaned() || (time < delay && !hasBegun)) {
        return;
    }
    if (!hasBegun) {
        hasBegun = true;
        Begin();
    }
    const double sinceDelay = std::max(time - delay, 0.0);
    constexpr double Tolerance = 1e-5; // else 0.3f seconds would take a frame more than 0.3
    const bool isAtEnd = time >= Length() - Tolerance;
    int loop = duration > 0 ? static_cast<int>(std::min(sinceDelay / duration, 1e9)) : 0;
    double within = loop > 0 ? sinceDelay - loop * duration : sinceDelay;
    if (isAtEnd) {
        loop = std::max(loops - 1, 0);
        within = duration;
    }
    if (loopKind == Loop::BackAndForth && loop % 2 == 1) {
        within = duration - within;
    }
    const float progress = duration > 0 ? static_cast<float>(within / duration) : 1;
    Show(loop, within, curve.keys.empty() ? ApplyEase(ease, progress) : curve.At(progress));

    // The step may have killed this tween or destroyed its target.
    if (!IsOver() && !IsOrphaned()) {
        Notify(updateNotices);
    }
    if (IsOver() || IsOrphaned() || isAtEnd == hasEnded) {
        return;
    }
    hasEnded = isAtEnd;
    if (isAtEnd) {
        if (parent == nullptr) {
            End(); // before the notices, which may complete or kill all tweens of the target
        }
        Notify(endNotices);
    }
}

void TweenNode::Rewind()
{
    if (hasBegun && !IsOver() && !IsOrphaned()) {
        Show(0, 0, curve.keys.empty() ? 0 : curve.At(0));
        hasEnded = false;
    }
}

void ValueNode::Show(int, double, float fraction)
{
    if (fraction == 1) {
        set(to); // exactly
        return;
    }
    detail::Numbers now;
    for (std::size_t i = 0; i < now.size(); ++i) {
        now[i] = from[i] + (to[i] - from[i]) * fraction;
    }
    set(now);
}

SequenceNode::~SequenceNode()
{
    for (const Part& part : parts) { // somebody may still hold their handles
        if (part.tween != nullptr) {
            part.tween->End();
            part.tween->parent = nullptr;
        }
    }
}

bool SequenceNode::Moves(const Tracked* target) const
{
    return TweenNode::Moves(target) || std::any_of(parts.begin(), parts.end(), [&](const Part& part) {
        return part.tween != nullptr && part.tween->Moves(target);
    });
}

bool SequenceNode::HasTargets() const
{
    return TweenNode::HasTargets() || std::any_of(parts.begin(), parts.end(), [](const Part& part) {
        return part.tween != nullptr && part.tween->HasTargets();
    });
}

// The other targets go on when one is destroyed; the last one takes the sequence with it.
bool SequenceNode::IsOrphaned() const
{
    if (TweenNode::IsOrphaned()) {
        return true;
    }
    bool hadTargets = false;
    for (const Part& part : parts) {
        if (part.tween != nullptr && part.tween->HasTargets()) {
            if (!part.tween->IsOrphaned()) {
                return false;
            }
            hadTargets = true;
        }
    }
    return hadTargets;
}

void SequenceNode::Show(int loop, double time, float fraction)
{
    const double eased = fraction == 1               ? duration
        : ease == Ease::Linear && curve.keys.empty() ? time
                                                     : duration * fraction;
    for (; shownLoop < loop && !IsOver(); ++shownLoop) {
        // Finish the way before turning round or starting again.
        const bool wasBackwards = loopKind == Loop::BackAndForth && shownLoop % 2 == 1;
        PlayTo(wasBackwards ? 0 : duration);
        if (loopKind == Loop::Restart) {
            RewindParts();
        }
    }
    if (loop < shownLoop) { // an outer sequence goes back
        RewindParts();
        shownLoop = loop;
    }
    PlayTo(eased);
}

void SequenceNode::RewindParts()
{
    for (auto part = parts.rbegin(); part != parts.rend(); ++part) {
        part->isPassed = false;
        if (part->tween != nullptr) {
            part->tween->Rewind();
        }
    }
    shownTime = 0;
}

void SequenceNode::PlayTo(double time)
{
    const bool isForwards = time >= shownTime;
    shownTime = time;
    const auto play = [&](Part& part) {
        const bool isReached = time >= part.start;
        if (part.tween == nullptr) {
            const bool isDue = isForwards && isReached && !part.isPassed;
            part.isPassed = isForwards ? isReached : time > part.start;
            if (isDue) {
                App::Guard([&] { part.call(); });
            }
            return;
        }
        const double length = part.tween->Length();
        const bool isAtEnd = time >= part.start + length;
        if ((isReached || part.tween->hasBegun) && !(isAtEnd && part.isPassed)) {
            part.isPassed = isAtEnd;
            part.tween->MoveTo(std::clamp(time - part.start, 0.0, length));
        }
    };
    // Calls may end the sequence, but its parts stay as they are once it plays.
    for (std::size_t i = 0; i < parts.size() && !IsOver(); ++i) {
        play(parts[isForwards ? i : parts.size() - 1 - i]);
    }
}

} // namespace engine
