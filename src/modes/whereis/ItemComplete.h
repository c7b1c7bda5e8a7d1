#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// The picture of what is complete, in a ring, on its way to where that is noted down.
class ItemComplete : public engine::Component {
public:
    static void Describe(engine::Type<ItemComplete>& type);

    /// Places in the world. The action runs on arrival, or when the next one sets out before.
    void ShowCompleteAnmi(const engine::Ref<engine::Sprite>& sprite, const engine::Vector3& start,
        const engine::Vector3& end, engine::Action complete);

private:
    void ResetTransform(); ///< out of sight

    engine::Ref<engine::Image> _itemImage;
    engine::Ref<engine::Object> _circle; // with the picture in it
    engine::Action _completeAction;
};

} // namespace vistoro
