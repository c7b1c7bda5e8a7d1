/*
 * Plays a skeleton's animations on numbered tracks and draws the result. Play puts an animation on
 * a track, Advance moves the tracks on through Pass, and Pose then works out `bones` and `colors`
 * from the figure at rest and all tracks. FindBone and BuildMesh only read these two lists, whose
 * indexes are those of the skeleton's bones and slots. Anything that changes the tracks or the
 * flips shows only after the next Pose.
 */
#include "engine/anim/SkeletonGraphic.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/scene/SceneLoop.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace engine {

namespace {

struct SkeletonList {
    CallbackList running;
};

Affine PlaceOf(Vector2 position, float degrees, Vector2 scale)
{
    const float angle = degrees * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    // Scales first, then turns, then shifts. At 90 degrees and scale (2, 1) the x axis becomes (0,
    // 2) and the y axis (-1, 0).
    return { cosine * scale.x, sine * scale.x, -sine * scale.y, cosine * scale.y, position.x, position.y };
}

} // namespace

void SkeletonGraphic::Describe(Type<SkeletonGraphic>& type)
{
    type.Base<Graphic>();
    type.Field("skeleton", &SkeletonGraphic::skeleton);
    type.Field("skin", &SkeletonGraphic::initialSkin);
    type.Field("flipX", &SkeletonGraphic::initialFlipX);
    type.Field("flipY", &SkeletonGraphic::initialFlipY);
    type.Field("animation", &SkeletonGraphic::startAnimation);
}

void SkeletonGraphic::OnCreate()
{
    Initialize();
}

void SkeletonGraphic::OnEnable()
{
    Graphic::OnEnable();
    PerRun<SkeletonList>().running.Add(this);
    for (const auto& track : tracks) {
        if (track != nullptr) {
            track->lastMoment = Clock::Time(); // no time has passed for it meanwhile
        }
    }
}

void SkeletonGraphic::OnDisable()
{
    Graphic::OnDisable();
    PerRun<SkeletonList>().running.Remove(this);
}

void SkeletonGraphic::Initialize()
{
    // The described values are kept apart from the current ones, so that a further call returns to
    // the start.
    skin = initialSkin;
    flipX = initialFlipX;
    flipY = initialFlipY;
    tracks.clear();
    if (!startAnimation.empty()) {
        // Comes before Pose, so that the figure shows the animation's beginning at once.
        Play(0, startAnimation, true);
    }
    Pose();
}

std::shared_ptr<SkeletonTrack> SkeletonGraphic::Play(int track, const std::string& animation, bool loops)
{
    auto playing = std::make_shared<SkeletonTrack>();
    playing->animation = animation;
    playing->loops = loops;
    playing->lastMoment = Clock::Time();
    // An unknown animation still gets its track, so the caller has something to hold. Pass sees
    // length 0 for it and ends it at the next advance, with its notice.
    if (!skeleton || !skeleton->animations.Contains(animation)) {
        Log::Error("The skeleton of '" + GetObject().Path() + "' has no animation '" + animation + "'");
    }
    // The number must not be negative. Play on track 2 of an empty list leaves 0 and 1 null, which
    // the loops over the tracks skip.
    if (static_cast<std::size_t>(track) >= tracks.size()) {
        tracks.resize(track + 1);
    }
    // The track that was here before gets no notice of its end.
    tracks[track] = playing;
    return playing;
}

void SkeletonGraphic::ClearTracks()
{
    tracks.clear();
    Pose();
}

void SkeletonGraphic::AdvanceAll()
{
    PerRun<SkeletonList>().running.Run(static_cast<void (Component::*)()>(&SkeletonGraphic::Advance));
}

void SkeletonGraphic::Advance()
{
    const double now = Clock::Time();
    bool isMoving = false;
    for (std::size_t i = 0; i < tracks.size(); ++i) { // notices may change the tracks
        // The copy keeps the track alive while a notice replaces it or clears the list.
        if (const std::shared_ptr<SkeletonTrack> track = tracks[i]; track != nullptr && !track->hasEnded) {
            const auto passed = static_cast<float>(now - std::exchange(track->lastMoment, now));
            Pass(track, static_cast<int>(i), passed);
            // Also set in the frame in which a track ends, so that its last moment is posed. After
            // that it costs no new pose, but it stays in the list and later poses still include
            // it.
            isMoving = true;
        }
    }
    if (isMoving) {
        Pose();
    }
}

void SkeletonGraphic::Pass(const std::shared_ptr<SkeletonTrack>& track, int index, float seconds)
{
    const SkeletonAnimation* animation = skeleton ? skeleton->animations.Find(track->animation) : nullptr;
    const float length = animation == nullptr ? 0 : animation->length;
    track->time += seconds;
    // A notice may call Play or ClearTracks; a track that has lost its place must raise no more.
    const auto isPlaying = [&] { return std::size_t(index) < tracks.size() && tracks[index] == track; };
    // A loop gives a notice for each round: with length 0.6, a time of 1.3 becomes 0.7 and then
    // 0.1, with two notices. Without looping the time stops at the length and holds the last pose.
    while (track->time >= length && !track->hasEnded && isPlaying()) {
        if (track->loops && length > 0) {
            track->time -= length;
        } else {
            track->time = length;
            track->hasEnded = true;
        }
        App::Guard([&] { track->ended(); });
    }
}

namespace {

/// A bone's own place while a pose is being made.
struct LocalPlace {
    Vector2 position;
    float rotation;
    Vector2 scale;
};

// Works on top of what is there, so tracks add up: 12 and 5 degrees turn a bone by 17. The
// starting values are neutral, so what the keys lack changes nothing.
void Move(LocalPlace& bone, const PoseTrack& track, float time)
{
    if (track.value == PoseValue::Rotation) {
        float degrees = 0;
        track.At(time, { &degrees, 1 });
        bone.rotation += degrees;
    } else if (track.value == PoseValue::Position) {
        Vector2 offset;
        track.At(time, { &offset.x, 2 });
        bone.position += offset;
    } else {
        Vector2 factor { 1, 1 };
        track.At(time, { &factor.x, 2 });
        // As in clips, keys with a single number scale both axes.
        const bool isEven = !track.keys.empty() && track.keys.front().size() == 2;
        bone.scale = bone.scale * (isEven ? Vector2 { factor.x, factor.x } : factor);
    }
}

} // namespace

void SkeletonGraphic::Pose()
{
    bones.clear();
    colors.clear();
    // Marked before the check below, so that a figure whose skeleton is gone counts as changed
    // too.
    MarkChanged();
    if (!skeleton) {
        return;
    }
    std::vector<LocalPlace> locals;
    for (const Bone& bone : skeleton->bones) {
        locals.push_back({ bone.position, bone.rotation, bone.scale });
    }
    for (const Slot& slot : skeleton->slots) {
        colors.push_back(slot.color);
    }
    for (const auto& track : tracks) {
        const SkeletonAnimation* animation = track == nullptr ? nullptr : skeleton->animations.Find(track->animation);
        for (const PoseTrack& part : animation == nullptr ? std::span<const PoseTrack>() : animation->tracks) {
            if (part.index < 0) {
                continue;
            }
            // Unlike bone values, colors replace what is there: the slot's own color gives way to
            // the keys, and a later track to an earlier one's loss.
            if (part.value == PoseValue::Color) {
                part.At(track->time, { &colors[part.index].r, 4 });
            } else if (part.value == PoseValue::Alpha) {
                part.At(track->time, { &colors[part.index].a, 1 });
            } else {
                Move(locals[part.index], part, track->time);
            }
        }
    }
    // The flips are applied above the root bones, so the whole figure is mirrored about its
    // origin.
    const Affine whole { flipX ? -1.0f : 1.0f, 0, 0, flipY ? -1.0f : 1.0f, 0, 0 };
    for (std::size_t i = 0; i < locals.size(); ++i) {
        const int parent = skeleton->bones[i].parentIndex;
        // The parent's place is already in the list, because AfterRead lets only earlier bones be
        // parents.
        bones.push_back(
            (parent < 0 ? whole : bones[parent]) * PlaceOf(locals[i].position, locals[i].rotation, locals[i].scale));
    }
}

std::optional<SkeletonGraphic::BonePlace> SkeletonGraphic::FindBone(const std::string& name) const
{
    const int index = skeleton ? skeleton->BoneIndex(name) : -1;
    if (index < 0 || std::size_t(index) >= bones.size()) {
        return {};
    }
    const Affine& bone = bones[index];
    const Vector2 x { bone.xx, bone.xy }, y { bone.yx, bone.yy };
    // Angle and scale are read from the turned axes. Lengths are never negative, so a mirrored x
    // axis of (-1, 0) reads as 180 degrees at scale 1.
    return BonePlace { { bone.tx, bone.ty }, std::atan2(x.y, x.x) * 180 / std::numbers::pi_v<float>,
        { x.Length(), y.Length() } };
}

void SkeletonGraphic::BuildMesh(Mesh& mesh)
{
    // Slots are added in list order, which puts later ones on top.
    for (std::size_t i = 0; skeleton && i < std::min(colors.size(), skeleton->slots.size()); ++i) {
        const Slot& slot = skeleton->slots[i];
        const SkinPart* part = skeleton->FindPart(skin, slot.name);
        if (part == nullptr || !part->sprite || slot.boneIndex < 0 || colors[i].a <= 0) {
            continue;
        }
        const Sprite& sprite = *part->sprite;
        const Affine place = bones[slot.boneIndex] * PlaceOf(part->position, part->rotation, part->scale);
        // The pivot is a share of the size: for 100 by 80 with the pivot at (0.5, 0.5), the
        // corners are (-50, -40) and (50, 40).
        const Vector2 size = sprite.Size() * Canvas::PixelsPerUnit, low = -(sprite.Pivot() * size), high = low + size;
        const Rect& uv = sprite.Uv();
        std::array<Vertex, 4> quad;
        const auto corner = [&](Vertex& vertex, Vector2 local, float u, float v) {
            const Vector2 point = place.Apply(local);
            vertex.x = point.x, vertex.y = point.y, vertex.u = u, vertex.v = v;
            // The graphic's own color multiplies each slot's, so it tints or fades the whole
            // figure.
            vertex.SetColor(colors[i] * color);
        };
        // The lower corners take uv.Top() and the upper ones uv.y, since v runs against y here.
        corner(quad[0], low, uv.x, uv.Top());
        corner(quad[1], { low.x, high.y }, uv.x, uv.y);
        corner(quad[2], high, uv.Right(), uv.y);
        corner(quad[3], { high.x, low.y }, uv.Right(), uv.Top());
        mesh.AddQuad(sprite.GetTexture(), quad);
    }
}

} // namespace engine
