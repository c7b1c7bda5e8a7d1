#pragma once

#include "engine/anim/KeyTrack.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/Texture.h"
#include "engine/types/OrderedMap.h"

#include <string>

namespace engine {

/// A joint of a figure. Its place counts from its parent; children come after parents.
struct Bone {
    std::string name, parent;
    Vector2 position;
    float rotation = 0; ///< degrees
    Vector2 scale { 1, 1 };

    int parentIndex = -1; ///< found after reading

    static void Describe(Type<Bone>& type);
};

/// A picture hung on a bone.
struct SkinPart {
    Ref<Sprite> sprite;
    Vector2 position; ///< of the sprite's pivot, from the bone
    float rotation = 0;
    Vector2 scale { 1, 1 };

    static void Describe(Type<SkinPart>& type);
};

/// Where a skin can put a picture. Later slots are drawn above earlier ones.
struct Slot {
    std::string name, bone;
    Color color;

    int boneIndex = -1; ///< found after reading

    static void Describe(Type<Slot>& type);
};

enum class PoseValue {
    Position, ///< of a bone, added to where it is at rest
    Rotation, ///< of a bone, added as well
    Scale, ///< of a bone, multiplied; one number, or x and y
    Color, ///< of a slot
    Alpha, ///< of a slot
};

/// One value of a bone or slot over time.
struct PoseTrack : KeyTrack {
    std::string of; ///< the bone's or slot's name
    PoseValue value = PoseValue::Rotation;

    int index = -1; ///< of the bone or slot; found after reading

    static void Describe(Type<PoseTrack>& type);
};

struct SkeletonAnimation {
    float length = 0; ///< seconds; 0: until its last key
    std::vector<PoseTrack> tracks;

    static void Describe(Type<SkeletonAnimation>& type);
};

/// A figure made of pictures on bones, with the movements that it knows:
///
///     {
///       "type": "SkeletonData",
///       "bones": [ { "name": "body" }, { "name": "head", "parent": "body", "position": [0, 120] } ],
///       "slots": [ { "name": "body", "bone": "body" }, { "name": "head", "bone": "head" } ],
///       "skins": { "default": { "body": { "sprite": "owl/body" }, "head": { "sprite": "owl/head" } } },
///       "animations": {
///         "nod": { "tracks": [ { "of": "head", "value": "Rotation", "keys": [[0, 0], [0.3, 12], [0.6, 0]] } ] }
///       }
///     }
///
/// A skin that lacks a slot shows what "default" has there.
class SkeletonData : public DataAsset {
public:
    static void Describe(Type<SkeletonData>& type);
    void AfterRead() override;

    const SkinPart* FindPart(const std::string& skin, const std::string& slot) const;
    int BoneIndex(const std::string& name) const; ///< -1: none

    std::vector<Bone> bones;
    std::vector<Slot> slots;
    OrderedMap<std::string, OrderedMap<std::string, SkinPart>> skins;
    OrderedMap<std::string, SkeletonAnimation> animations;
};

} // namespace engine
