#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class CanvasGroup;
} // namespace engine

namespace vistoro {

class CollectionCard;

/// A card that was just won leaves its place for the middle of the screen, turns over in light
/// and a chord of its own, and goes back. A tap sends it back sooner.
class WonCard : public engine::Component {
public:
    static void Describe(engine::Type<WonCard>& type);

    /// From the place of a card that is shown as not won, and back there.
    engine::Task<> Present(std::string name, engine::Ref<CollectionCard> place);
    void OnTap() { isSeen = true; }

private:
    engine::Task<> TurnOver();

    engine::Ref<CollectionCard> card;
    engine::Ref<engine::CanvasGroup> veil, rays;
    engine::Ref<engine::Object> sparks;
    bool isSeen = false;
};

} // namespace vistoro
