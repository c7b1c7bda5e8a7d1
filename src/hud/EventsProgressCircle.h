#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
class Sprite;
} // namespace engine

namespace vistoro {

/// One step in a row of steps, joined to the next one by a line.
class EventsProgressCircle : public engine::Component {
public:
    static void Describe(engine::Type<EventsProgressCircle>& type);

    void SetCircleImage(const engine::Ref<engine::Sprite>& sprite);
    void SetIsShowLine(bool isShown); ///< not after the last one

private:
    engine::Ref<engine::Image> circle;
    engine::Ref<engine::Object> line;
};

} // namespace vistoro
