#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// Lets the interface below its object react to touches. Finding what a finger is on
/// and telling it are the engine's work; only the switch is an object's own.
class UISetting : public engine::Component {
public:
    static void Describe(engine::Type<UISetting>& type);
    void OnStart() override;
};

} // namespace vistoro
