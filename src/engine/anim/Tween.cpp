#include "engine/anim/TweenNode.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/async/Run.h"

#include <algorithm>
#include <iterator>

namespace engine {

namespace {

struct TweenState {
    std::vector<std::shared_ptr<TweenNode>> playing; // in order of their start
};

template <class Node> std::shared_ptr<Node> Launch(std::shared_ptr<Node> node)
{
    node->startTime = Clock::Time();
    PerRun<TweenState>().playing.push_back(node);
    return node;
}

/// A setter or getter that fails ends its tween: it would fail in every frame.
void MoveTo(TweenNode& node, double time)
{
    if (!App::Guard([&] { node.MoveTo(time); }) || node.IsOrphaned()) {
        node.End();
    }
}

void Complete(TweenNode& node)
{
    if (node.loops >= 0 && std::isfinite(node.Length())) {
        MoveTo(node, node.Length());
    }
}

template <class Do> void WithEachOf(const TweenTarget& target, const Do& action)
{
    const Tracked* wanted = target.Get().Get();
    if (wanted == nullptr) {
        return;
    }
    std::vector<std::shared_ptr<TweenNode>> found;
    for (const auto& node : PerRun<TweenState>().playing) {
        if (node->parent == nullptr && !node->IsOver() && node->Moves(wanted)) {
            found.push_back(node);
        }
    }
    for (const auto& node : found) {
        action(*node);
    }
}

} // namespace

TweenTarget::TweenTarget(Tracked* tracked)
{
    const auto* object = dynamic_cast<Object*>(tracked);
    target = object != nullptr ? &object->GetTransform() : tracked;
}

TweenNode& Tween::Options() const
{
    if (node == nullptr) {
        throw NullReference("The tween's handle is empty");
    }
    return *node;
}

Tween Tween::SetDelay(float seconds) const
{
    Options().delay = std::max(seconds, 0.0f);
    return *this;
}

Tween Tween::SetEase(Ease ease) const
{
    Options().ease = ease;
    Options().curve.keys.clear();
    return *this;
}

Tween Tween::SetEase(Curve curve) const
{
    Options().curve = std::move(curve);
    return *this;
}

Tween Tween::SetLoops(int count, Loop kind) const
{
    Options().loops = count == 0 ? 1 : count;
    Options().loopKind = kind;
    return *this;
}

Tween Tween::OnUpdate(Action notice) const
{
    Options().updateNotices.push_back(std::move(notice));
    return *this;
}

Tween Tween::OnComplete(Action notice) const
{
    Options().endNotices.push_back(std::move(notice));
    return *this;
}

Tween Tween::SetTarget(const TweenTarget& target) const
{
    Options().targets.push_back(target.Get());
    return *this;
}

bool Tween::IsPlaying() const
{
    return node != nullptr && !node->IsOver();
}

void Tween::Kill() const
{
    if (node != nullptr) {
        node->Root().End();
    }
}

void Tween::Complete() const
{
    if (IsPlaying()) {
        engine::Complete(node->Root());
    }
}

void WaitFor(Run& run, std::coroutine_handle<> task, const Tween& wait)
{
    WaitFor(run, task, Until([wait] { return !wait.IsPlaying(); }));
}

void KillTweens(const TweenTarget& target)
{
    WithEachOf(target, [](TweenNode& node) { node.End(); });
}

void CompleteTweens(const TweenTarget& target)
{
    WithEachOf(target, [](TweenNode& node) {
        if (!node.IsOver()) { // an earlier one's notice may have killed it
            Complete(node);
        }
    });
}

Tween detail::StartValueTween(const Ref<Tracked>& target, std::function<Numbers()> get,
    std::function<void(const Numbers&)> set, const Numbers& to, float duration)
{
    auto node = std::make_shared<ValueNode>();
    if (target.Identity() != nullptr) {
        node->targets.push_back(target);
    }
    node->get = std::move(get);
    node->set = std::move(set);
    node->to = to;
    node->duration = std::max(duration, 0.0f);
    return Tween(Launch(std::move(node)));
}

Sequence::Sequence() : Tween(Launch(std::make_shared<SequenceNode>())) { }

namespace {

SequenceNode& Open(TweenNode& node)
{
    if (node.hasBegun || node.IsOver()) {
        throw InvalidOperation("A sequence that plays takes nothing more");
    }
    return static_cast<SequenceNode&>(node);
}

void Add(SequenceNode& sequence, const std::shared_ptr<TweenNode>& tween, double start)
{
    if (tween == nullptr || tween->parent != nullptr || tween->hasBegun || tween->IsOver()) {
        throw ArgumentFailure("Only a tween that has not begun can join a sequence", "tween");
    }
    tween->parent = &sequence;
    sequence.parts.push_back({ start, tween, {} });
    sequence.lastStart = start;
    sequence.duration = std::max(sequence.duration, start + tween->Length());
}

} // namespace

Sequence Sequence::Then(const Tween& tween) const
{
    SequenceNode& sequence = Open(Options());
    Add(sequence, tween.node, sequence.duration);
    return *this;
}

Sequence Sequence::With(const Tween& tween) const
{
    SequenceNode& sequence = Open(Options());
    Add(sequence, tween.node, sequence.lastStart);
    return *this;
}

Sequence Sequence::Pause(float seconds) const
{
    SequenceNode& sequence = Open(Options());
    sequence.duration += std::max(seconds, 0.0f);
    sequence.lastStart = sequence.duration;
    return *this;
}

Sequence Sequence::Call(Action action) const
{
    SequenceNode& sequence = Open(Options());
    sequence.parts.push_back({ sequence.duration, nullptr, std::move(action) });
    sequence.lastStart = sequence.duration;
    return *this;
}

void Tweens::Advance()
{
    auto& playing = PerRun<TweenState>().playing;
    const double now = Clock::Time();
    const std::size_t count = playing.size(); // those started by notices begin in the next frame
    for (std::size_t i = 0; i < count; ++i) {
        const std::shared_ptr<TweenNode> node = playing[i];
        if (node->parent == nullptr && !node->IsOver()) {
            MoveTo(*node, now - node->startTime);
        }
    }
    // The ended ones go once the list is in order: what their notices have held may start others as it goes.
    const auto ended = std::ranges::stable_partition(
        playing, [](const auto& node) { return node->parent == nullptr && !node->IsOver(); });
    const std::vector gone(std::make_move_iterator(ended.begin()), std::make_move_iterator(ended.end()));
    playing.erase(ended.begin(), ended.end());
}

} // namespace engine
