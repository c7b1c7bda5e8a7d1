#pragma once

#include "engine/anim/Ease.h"
#include "engine/async/Waits.h"
#include "engine/scene/Object.h"
#include "engine/types/Callback.h"
#include "engine/types/Curve.h"

#include <array>
#include <memory>
#include <vector>

namespace engine {

struct Run;
struct TweenNode;
class Tween;

namespace detail {

using Numbers = std::array<double, 4>;
Tween StartValueTween(const Ref<Tracked>& target, std::function<Numbers()> get, std::function<void(const Numbers&)> set,
    const Numbers& to, float duration);

} // namespace detail

/// What a tween changes, for killing and completing "all tweens of this". An object
/// stands for its transform; its image, its canvas group and so on are targets of
/// their own.
class TweenTarget {
public:
    TweenTarget(Transform& transform) : target(&transform) { }
    TweenTarget(Tracked* tracked);
    template <class T> TweenTarget(const Ref<T>& reference) : target(reference) { }
    TweenTarget(const Ref<Object>& object) : TweenTarget(object.Get()) { }
    const Ref<Tracked>& Get() const { return target; }

private:
    Ref<Tracked> target;
};

enum class Loop {
    Restart,
    BackAndForth, ///< every second loop runs backwards
};

/// A value on its way to another one. Starting it is a short call, and its options
/// follow:
///
///     MoveLocal(transform, { 0, 200 }, 0.3f).SetEase(Ease::OutBack).OnComplete([] { ... });
///     co_await FadeTo(image, 0, 0.5f);
///
/// A notice that uses an object names it first, and is skipped once it is gone:
///
///     ScaleTo(card, 0, 0.2f).OnComplete({ this, [this] { ShowNext(); } });
///
/// It reads where it starts from when it really begins: in step 6 of this frame, after
/// its delay, or when its turn in a sequence comes. It runs on scaled time, also on
/// inactive objects, and ends silently when its target is destroyed. The handle may
/// be dropped. Awaiting it ends with the tween, however that ends.
class Tween : public Wait {
public:
    Tween() = default;

    Tween SetDelay(float seconds) const;
    Tween SetEase(Ease ease) const;
    Tween SetEase(Curve curve) const; ///< time and value from 0 to 1
    /// `duration` is that of one way. -1: endless.
    Tween SetLoops(int count, Loop kind = Loop::Restart) const;
    Tween OnUpdate(Action notice) const; ///< after every step
    Tween OnComplete(Action notice) const; ///< at the end of all loops
    /// Counts as a tween of this target too, and ends with it.
    Tween SetTarget(const TweenTarget& target) const;

    bool IsPlaying() const; ///< or waiting for its turn
    // On a part of a sequence these two mean the whole sequence.
    void Kill() const; ///< the value stays where it is, no notice comes
    /// The value jumps to the end and the notices run inside this call. An endless
    /// tween plays on.
    void Complete() const;

    bool IsOver() const { return !IsPlaying(); }

protected:
    friend class Sequence;
    friend Tween detail::StartValueTween(const Ref<Tracked>& target, std::function<detail::Numbers()> get,
        std::function<void(const detail::Numbers&)> set, const detail::Numbers& to, float duration);
    explicit Tween(std::shared_ptr<TweenNode> node) : node(std::move(node)) { }
    TweenNode& Options() const; ///< `NullReference` for an empty handle

    std::shared_ptr<TweenNode> node;
};

void WaitFor(Run& run, std::coroutine_handle<> task, const Tween& wait);

void KillTweens(const TweenTarget& target);
void CompleteTweens(const TweenTarget& target);

/// Tweens one after another and side by side, as one tween:
///
///     Sequence().Then(ScaleTo(star, 1, 0.3f)).With(FadeTo(image, 1, 0.2f)).Pause(0.5f).Call([] { ... });
///
/// It counts as a tween of each target it moves and is killed or completed whole.
class Sequence : public Tween {
public:
    Sequence();
    Sequence Then(const Tween& tween) const; ///< after everything so far
    Sequence With(const Tween& tween) const; ///< together with the one added last
    Sequence Pause(float seconds) const;
    Sequence Call(Action action) const; ///< not on the way back of a loop
};

// Movement. The target may be given as a transform or as its object.

Tween MoveWorld(const TweenTarget& target, const Vector3& to, float duration);
Tween MoveWorldY(const TweenTarget& target, float to, float duration);
Tween MoveLocal(const TweenTarget& target, const Vector3& to, float duration);
Tween MoveLocalX(const TweenTarget& target, float to, float duration);
Tween MoveLocalY(const TweenTarget& target, float to, float duration);
Tween MoveAnchored(const TweenTarget& target, Vector2 to, float duration); ///< in views
Tween MoveAnchoredX(const TweenTarget& target, float to, float duration);
Tween MoveAnchoredY(const TweenTarget& target, float to, float duration);
Tween ResizeTo(const TweenTarget& target, Vector2 sizeDelta, float duration);
Tween ScaleTo(const TweenTarget& target, const Vector3& to, float duration);
Tween ScaleTo(const TweenTarget& target, float to, float duration);
/// Degrees; the shorter way round.
Tween RotateWorld(const TweenTarget& target, const Vector3& to, float duration);
Tween RotateLocal(const TweenTarget& target, const Vector3& to, float duration);
Tween RotateLocal(const TweenTarget& target, float aboutZ, float duration);

enum class PathKind {
    Straight,
    CatmullRom, ///< a smooth curve through all points
};
/// From where the target is through all points, at the pace of the ease along the whole length.
Tween MoveWorldPath(
    const TweenTarget& target, std::vector<Vector3> points, float duration, PathKind kind = PathKind::CatmullRom);
Tween MoveLocalPath(
    const TweenTarget& target, std::vector<Vector3> points, float duration, PathKind kind = PathKind::CatmullRom);

/// Shakes the local position and ends where it began. `randomness`: by how many
/// degrees a swing may differ from the one before, reversed.
Tween Shake(const TweenTarget& target, const Vector3& strength, float duration, float swingsPerSecond = 10,
    float randomness = 90, bool fades = true);

namespace detail {

template <class V> struct AsNumbers { // any single number
    static Numbers From(V value) { return { static_cast<double>(value) }; }
    static V To(const Numbers& n)
    {
        if constexpr (std::is_integral_v<V>) {
            return static_cast<V>(std::llround(n[0]));
        } else {
            return static_cast<V>(n[0]);
        }
    }
};
inline float Cut(double number)
{
    return static_cast<float>(number);
}
template <> struct AsNumbers<Vector2> {
    static Numbers From(Vector2 v) { return { v.x, v.y }; }
    static Vector2 To(const Numbers& n) { return { Cut(n[0]), Cut(n[1]) }; }
};
template <> struct AsNumbers<Vector3> {
    static Numbers From(const Vector3& v) { return { v.x, v.y, v.z }; }
    static Vector3 To(const Numbers& n) { return { Cut(n[0]), Cut(n[1]), Cut(n[2]) }; }
};
template <> struct AsNumbers<Vector4> {
    static Numbers From(const Vector4& v) { return { v.x, v.y, v.z, v.w }; }
    static Vector4 To(const Numbers& n) { return { Cut(n[0]), Cut(n[1]), Cut(n[2]), Cut(n[3]) }; }
};
template <> struct AsNumbers<Color> {
    static Numbers From(const Color& c) { return { c.r, c.g, c.b, c.a }; }
    static Color To(const Numbers& n) { return { Cut(n[0]), Cut(n[1]), Cut(n[2]), Cut(n[3]) }; }
};

} // namespace detail

/// Any number, vector or colour, through a getter and a setter:
///
///     Animate([this] { return shownCoins; }, [this](int coins) { Show(coins); }, 250, 1).SetTarget(this);
template <class Get, class Set, class V = std::decay_t<std::invoke_result_t<Get>>>
Tween Animate(Get&& get, Set&& set, std::type_identity_t<V> to, float duration)
{
    static_assert(IsAwaitable<Get> && IsAwaitable<Set>, "Give this lambda a name first: see engine::Task");
    using As = detail::AsNumbers<V>;
    return detail::StartValueTween(
        {}, [get] { return As::From(get()); }, [set](const detail::Numbers& numbers) { set(As::To(numbers)); },
        As::From(to), duration);
}

/// The same through member functions of the target:
///
///     Animate(slider, &Slider::Value, &Slider::SetValue, 1, 0.5f);
template <class T, class Get, class Set, class V = std::decay_t<std::invoke_result_t<Get, T&>>>
Tween Animate(const Ref<T>& target, Get&& get, Set&& set, std::type_identity_t<V> to, float duration)
{
    static_assert(IsAwaitable<Get> && IsAwaitable<Set>, "Give this lambda a name first: see engine::Task");
    using As = detail::AsNumbers<V>;
    return detail::StartValueTween(
        target, [target, get] { return As::From(std::invoke(get, *target)); },
        [target, set](const detail::Numbers& numbers) { std::invoke(set, *target, As::To(numbers)); }, As::From(to),
        duration);
}

// What graphics, groups and controls have in common is a value of the same name.

template <class T> Tween ColorTo(const Ref<T>& target, const Color& to, float duration)
{
    return Animate(target, &T::GetColor, &T::SetColor, to, duration);
}
/// Graphics, sprites and canvas groups.
template <class T> Tween FadeTo(const Ref<T>& target, float alpha, float duration)
{
    return Animate(target, &T::Alpha, &T::SetAlpha, alpha, duration);
}
template <class T> Tween FillTo(const Ref<T>& image, float amount, float duration)
{
    return Animate(image, &T::FillAmount, &T::SetFillAmount, amount, duration);
}
template <class T> Tween SlideTo(const Ref<T>& slider, float value, float duration)
{
    return Animate(slider, &T::Value, &T::SetValue, value, duration);
}

/// Scroll views: 0 is the left end and the bottom.
template <class T> Tween ScrollToX(const Ref<T>& view, float position, float duration)
{
    return Animate(view, &T::HorizontalPosition, &T::SetHorizontalPosition, position, duration);
}
template <class T> Tween ScrollToY(const Ref<T>& view, float position, float duration)
{
    return Animate(view, &T::VerticalPosition, &T::SetVerticalPosition, position, duration);
}
template <class T> Tween ZoomTo(const Ref<T>& camera, float size, float duration)
{
    return Animate(camera, &T::Size, &T::SetSize, size, duration);
}
/// One of a look's named values, such as "_Gray".
template <class T> Tween ChangeLook(const Ref<T>& look, std::string valueName, float to, float duration)
{
    const auto get = [valueName](const T& target) { return target.GetFloat(valueName); };
    const auto set = [valueName](T& target, float value) { target.SetFloat(valueName, value); };
    return Animate(look, get, set, to, duration);
}

/// All playing tweens, for the frame loop.
class Tweens {
public:
    static void Advance(); ///< step 6 of a frame
};

} // namespace engine
