/*
 * Describes clips for reading and writes one track's value at a given moment onto an object. Apply
 * picks a helper by the kind of value. The blending ones read what the object has now, let
 * KeyTrack::At overwrite the parts that the keys give, and write it back, so the rest stays.
 * Sprites and activity do not blend but follow the key that holds. Apply dereferences its target,
 * so the caller must check it first.
 */
#include "engine/anim/AnimationClip.h"

#include "engine/render/SpriteRenderer.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <algorithm>
#include <array>

namespace engine {

void ClipTrack::Describe(Type<ClipTrack>& type)
{
    type.Base<KeyTrack>();
    type.Field("object", &ClipTrack::object);
    type.Field("value", &ClipTrack::value);
    type.Field("sprites", &ClipTrack::sprites);
}

void ClipEvent::Describe(Type<ClipEvent>& type)
{
    type.Field("time", &ClipEvent::time);
    type.Field("operation", &ClipEvent::operation);
}

void AnimationClip::Describe(Type<AnimationClip>& type)
{
    type.Base<DataAsset>();
    type.Field("length", &AnimationClip::length);
    type.Field("loops", &AnimationClip::loops);
    type.Field("tracks", &AnimationClip::tracks);
    type.Field("events", &AnimationClip::events);
}

void AnimationClip::AfterRead()
{
    // A length from the data wins even if keys lie beyond it. Otherwise tracks that end at 0.8 and
    // 1.2 give 1.2.
    if (length <= 0) {
        for (const ClipTrack& track : tracks) {
            length = std::max(length, track.Length());
        }
    }
}

namespace {

void Place(Object& target, const ClipTrack& track, float time)
{
    // A RectTransform moves by its anchored position; a third number in its keys is ignored,
    // because only two values are asked for.
    if (auto* rect = dynamic_cast<RectTransform*>(&target.GetTransform())) {
        std::array now { rect->AnchoredPosition().x, rect->AnchoredPosition().y };
        track.At(time, now);
        rect->SetAnchoredPosition({ now[0], now[1] });
        return;
    }
    const Vector3& position = target.GetTransform().LocalPosition();
    std::array now { position.x, position.y, position.z };
    track.At(time, now);
    target.GetTransform().SetLocalPosition({ now[0], now[1], now[2] });
}

void Stretch(Object& target, const ClipTrack& track, float time)
{
    const Vector3 scale = target.GetTransform().LocalScale();
    std::array now { scale.x, scale.y };
    track.At(time, now);
    // The first key decides for the whole track: [0, 1.15] is a time and one number, which then
    // serves for x and y, while [0, 1.15, 0.9] sets them apart. Depth keeps its scale.
    const bool isEven = !track.keys.empty() && track.keys.front().size() == 2;
    target.GetTransform().SetLocalScale({ now[0], isEven ? now[0] : now[1], scale.z });
}

template <class Painted> bool Tint(Object& target, const ClipTrack& track, float time)
{
    const Ref<Painted> painted = target.GetComponent<Painted>();
    // False means that there is no such component, so that the caller can try another type.
    if (!painted) {
        return false;
    }
    Color color = painted->GetColor();
    if (track.value == AnimatedValue::Alpha) {
        track.At(time, { &color.a, 1 });
    } else {
        // The span runs from red over the next three floats, so it needs the four members of Color
        // to lie in this order.
        track.At(time, { &color.r, 4 });
    }
    painted->SetColor(color);
    return true;
}

void Fade(Object& target, const ClipTrack& track, float time)
{
    if (const Ref<CanvasGroup> group = target.GetComponent<CanvasGroup>()) {
        float alpha = group->Alpha();
        track.At(time, { &alpha, 1 });
        group->SetAlpha(alpha);
    } else if (!Tint<Graphic>(target, track, time)) {
        Tint<SpriteRenderer>(target, track, time);
    }
}

void Show(Object& target, const Ref<Sprite>& sprite)
{
    if (const Ref<Image> image = target.GetComponent<Image>()) {
        image->SetSprite(sprite);
    } else if (const Ref<SpriteRenderer> renderer = target.GetComponent<SpriteRenderer>()) {
        renderer->SetSprite(sprite);
    }
}

} // namespace

void ClipTrack::Apply(const Ref<Object>& target, float time) const
{
    switch (value) {
    case AnimatedValue::Position:
        Place(*target, *this, time);
        break;
    case AnimatedValue::Rotation: {
        Vector3 angles = target->GetTransform().LocalAngles();
        At(time, { &angles.z, 1 });
        target->GetTransform().SetLocalAngles(angles);
        break;
    }
    case AnimatedValue::Scale:
        Stretch(*target, *this, time);
        break;
    case AnimatedValue::Color:
        if (!Tint<Graphic>(*target, *this, time)) {
            Tint<SpriteRenderer>(*target, *this, time);
        }
        break;
    case AnimatedValue::Alpha:
        Fade(*target, *this, time);
        break;
    case AnimatedValue::Sprite:
        if (!sprites.empty()) {
            // With fewer sprites than keys the last one stays: key 3 of a track with two sprites
            // shows sprite 1.
            Show(*target, sprites[std::min(KeyAt(time), sprites.size() - 1)]);
        }
        break;
    case AnimatedValue::Active:
        // A key that has only a time leaves the object as it is.
        if (!keys.empty() && keys[KeyAt(time)].size() > 1) {
            target->SetActive(keys[KeyAt(time)][1] != 0);
        }
        break;
    }
}

} // namespace engine
