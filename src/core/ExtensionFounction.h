#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string_view>

namespace engine {
class Sprite;
class Texture;
} // namespace engine

namespace vistoro {

/// More everyday operations; see also `EngineExtensions`.
class ExtensionFounction {
public:
    /// An empty reference is ignored.
    static void SetActiveExtension(const engine::Ref<engine::Object>& object, bool isActive);

    /// The component of what lies at this path below the object, or none.
    template <class T>
    static engine::Ref<T> FindChildComponent(const engine::Ref<engine::Object>& object, std::string_view path)
    {
        const engine::Ref<engine::Object> child = object->Find(path);
        return child ? child->GetComponent<T>() : nullptr;
    }

    /// All of the texture but a pixel on every side, with the pivot at the lower left.
    static engine::Ref<engine::Sprite> GetSprite(const engine::Ref<engine::Texture>& texture);
    /// The sprite's part of its texture, as a texture of its own.
    static engine::Ref<engine::Texture> GetTexture2D(const engine::Ref<engine::Sprite>& sprite);
    /// A copy of the sprite's whole texture.
    static engine::Ref<engine::Texture> GetOnlyReadTexture2D(const engine::Ref<engine::Sprite>& sprite);

    enum class ELogType { Log, Warning, Error };
    /// The message between colour tags, in the game log.
    static void LogColor(std::string_view message, const engine::Color& color, ELogType type = ELogType::Log);

    /// Calls later, unless the owner's object is switched off or gone by then.
    static engine::Routine DelayTime(engine::Component& owner, double seconds, engine::Action action);
};

} // namespace vistoro
