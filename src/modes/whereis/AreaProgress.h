#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Sprite;
class Template;
} // namespace engine

namespace vistoro {

class EventsProgressCircle;

/// The quarters of a Where-is picture as a row of steps, in the order in which they are played.
class AreaProgress : public engine::Component {
public:
    static void Describe(engine::Type<AreaProgress>& type);

    void Show(int count); ///< the first one is played
    void SetPass(int index); ///< from 0; the next one is played
    void Close(); ///< without steps again

    engine::Vector3 PlaceOf(int index) const; ///< in the world

private:
    const engine::Ref<EventsProgressCircle>& Step(int index) const { return all.at(static_cast<std::size_t>(index)); }

    engine::Ref<engine::Template> orPoint; // a step to come
    engine::Ref<engine::Sprite> passSprite, currentSprite;
    std::vector<engine::Ref<EventsProgressCircle>> all;
};

} // namespace vistoro
