#pragma once

#include "engine/anim/Tween.h"

namespace engine {

/// One tween as the module keeps it. It has no clock of its own: whoever owns it (the
/// list of playing tweens, or a sequence) moves it to a point of its time, forwards or
/// backwards. For the module's own sources.
struct TweenNode {
    virtual ~TweenNode() = default;

    virtual void Begin() { } ///< reads the start value
    /// Shows this point (0 to `duration`) of this loop. `fraction` is the eased part of the way.
    virtual void Show(int loop, double time, float fraction) = 0;
    virtual bool Moves(const Tracked* target) const;
    virtual bool HasTargets() const { return !targets.empty(); }
    /// No target is left: nothing more may happen.
    virtual bool IsOrphaned() const;

    void MoveTo(double time); ///< since the tween was started, delay included
    void Rewind(); ///< back to the start value, without notices
    double Length() const; ///< delay and all loops; infinite for endless tweens
    void End() { isOver = true; }
    bool IsOver() const { return isOver || (parent != nullptr && parent->IsOver()); }
    TweenNode& Root() { return parent == nullptr ? *this : parent->Root(); }

    std::vector<Ref<Tracked>> targets;
    double startTime = 0; ///< on the game's clock; for those that play on their own
    double delay = 0, duration = 0; ///< seconds; of one way
    int loops = 1;
    Loop loopKind = Loop::Restart;
    Ease ease = DefaultEase;
    Curve curve; ///< in place of `ease` when it has keys
    std::vector<Action> updateNotices, endNotices;
    TweenNode* parent = nullptr; ///< the sequence that owns this tween

    bool hasBegun = false;

private:
    void Notify(const std::vector<Action>& notices);

    bool hasEnded = false; ///< all loops; a sequence may rewind it
    bool isOver = false; ///< for good
};

/// A value changed through a getter and a setter.
struct ValueNode final : TweenNode {
    void Begin() override { from = get(); }
    void Show(int loop, double time, float fraction) override;

    std::function<detail::Numbers()> get;
    std::function<void(const detail::Numbers&)> set;
    detail::Numbers from {}, to {};
};

struct SequenceNode final : TweenNode {
    SequenceNode() { ease = Ease::Linear; }
    ~SequenceNode() override;
    void Show(int loop, double time, float fraction) override;
    bool Moves(const Tracked* target) const override;
    bool HasTargets() const override;
    bool IsOrphaned() const override;

    struct Part {
        double start = 0;
        std::shared_ptr<TweenNode> tween; ///< or else `call`
        Action call;
        bool isPassed = false;
    };
    void PlayTo(double time);
    void RewindParts();

    std::vector<Part> parts;
    double lastStart = 0; ///< where the part added last began
    int shownLoop = 0;
    double shownTime = 0;
};

} // namespace engine
