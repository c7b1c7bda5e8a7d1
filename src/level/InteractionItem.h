#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// A thing in a picture that reacts to a tap.
class InteractionItem : public engine::Component {
public:
    static void Describe(engine::Type<InteractionItem>& type);

    virtual void ShowEffect() { } ///< it was tapped
};

} // namespace vistoro
