#pragma once

#include "engine/anim/KeyTrack.h"
#include "engine/assets/DataAsset.h"
#include "engine/render/Texture.h"

#include <string>

namespace engine {

class Object;

/// What a clip can change on an object.
enum class AnimatedValue {
    Position, ///< x, y, z; in views x, y from the anchor
    Rotation, ///< about z
    Scale, ///< one number, or x and y
    Color, ///< red, green, blue, alpha
    Alpha, ///< of the canvas group if there is one, else of the graphic
    Sprite, ///< each key shows the next of `sprites`
    Active, ///< 0 or 1
};

/// One value of one object over time.
struct ClipTrack : KeyTrack {
    std::string object; ///< path below the animator's object; empty: that object itself
    AnimatedValue value = AnimatedValue::Position;
    std::vector<Ref<Sprite>> sprites;

    static void Describe(Type<ClipTrack>& type);
    void Apply(const Ref<Object>& target, float time) const;
};

/// Calls a named operation of a component on the animator's object.
struct ClipEvent {
    float time = 0;
    std::string operation;

    static void Describe(Type<ClipEvent>& type);
};

/// A movement of an object and those below it:
///
///     {
///       "type": "AnimationClip", "loops": true,
///       "tracks": [
///         { "object": "Icon", "value": "Scale", "keys": [[0, 1], [0.4, 1.15], [0.8, 1]] }
///       ],
///       "events": [ { "time": 0.4, "operation": "OnBeat" } ]
///     }
class AnimationClip : public DataAsset {
public:
    static void Describe(Type<AnimationClip>& type);
    void AfterRead() override; ///< without a length of its own the clip ends with its last key

    float length = 0; ///< seconds
    bool loops = false;
    std::vector<ClipTrack> tracks;
    std::vector<ClipEvent> events;
};

} // namespace engine
