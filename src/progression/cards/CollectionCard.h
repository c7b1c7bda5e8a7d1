#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace engine {
class RawImage;
class Texture;
} // namespace engine

namespace vistoro {

/// One card of Where-is levels: in colours when the player has won it.
class CollectionCard : public engine::Component {
public:
    static void Describe(engine::Type<CollectionCard>& type);

    void SetData(const std::string& card); ///< its picture comes when it is here
    void Refresh(); ///< the look of a card that is won, or is not
    void HoldBack(bool value); ///< true: not won as far as anyone can see, until its moment comes
    bool GetGolden() const; ///< won

private:
    void SetSprite(const engine::Ref<engine::Texture>& texture);

    engine::Ref<engine::RawImage> peopleImage;
    engine::Ref<engine::Object> loading; ///< until the picture is here
    engine::Ref<engine::Object> newText; ///< on cards of the running season

    std::string cardName;
    bool isHeldBack = false;
};

} // namespace vistoro
