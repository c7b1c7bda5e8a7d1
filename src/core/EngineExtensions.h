#pragma once

#include "engine/async/Waits.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {
class CanvasGroup;
class PositionConstraint;
class ScaleConstraint;
class Sprite;
} // namespace engine

namespace vistoro {

/// Everyday operations on scene objects. An empty reference is ignored.
class EngineExtensions {
public:
    static void UpdateActive(const engine::Ref<engine::Object>& object, bool isActive);
    static void UpdateActive(const engine::Ref<engine::Component>& component, bool isActive); ///< of its object

    /// Makes a row smaller when more is in it than it has room for.
    static void FitRow(const engine::Ref<engine::Object>& row);

    static void Disable(const engine::Ref<engine::CanvasGroup>& group); ///< invisible and out of reach
    static void Enable(const engine::Ref<engine::CanvasGroup>& group);
    static void SetData(
        const engine::Ref<engine::CanvasGroup>& group, float alpha, bool isInteractable, bool blocksInput);

    static float GetAspectRatio(const engine::Ref<engine::Sprite>& sprite); ///< width / height

    static void FollowParent(const engine::Ref<engine::PositionConstraint>& constraint,
        const engine::Ref<engine::Object>& target, const engine::Vector3& offset);
    static void FollowParent(const engine::Ref<engine::ScaleConstraint>& constraint,
        const engine::Ref<engine::Object>& target, const engine::Vector3& offset);

    /// For use in an address; a blank becomes "%20".
    static std::string EscapeURL(std::string_view text);
    static std::vector<std::uint8_t> Convert2Bytes(std::string_view text);
    static std::string Convert2String(const std::vector<std::uint8_t>& bytes);

    template <class T> static engine::Ref<T> GetOrAddComponent(const engine::Ref<engine::Object>& object)
    {
        const engine::Ref<T> present = object->GetComponent<T>();
        return present ? present : object->AddComponent<T>();
    }

    // Calls that are never made when the component's object is switched off or gone
    // by then. Mind the type: a whole number counts frames, and 0 frames is now.
    static engine::Routine StartDelayed(engine::Component& owner, double seconds, engine::Action callback);
    static engine::Routine StartDelayed(engine::Component& owner, int frames, engine::Action callback);
    static engine::Routine StartDelayed(engine::Component& owner, const engine::Seconds& wait, engine::Action callback);
};

} // namespace vistoro
