#pragma once

#include "engine/scene/Component.h"

namespace showcase {

/// The owl waves when the page opens and whenever it is tapped, on a track above the
/// one on which it breathes and blinks.
class GreetingOwl : public engine::Component {
public:
    static void Describe(engine::Type<GreetingOwl>& type);

    void Wave();
    void OnStart() override { Wave(); }
};

} // namespace showcase
