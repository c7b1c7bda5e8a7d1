#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// Spins its object, which is hidden while it rests; also while the game stands still for what the player waits for.
class RotateSelf : public engine::Component {
public:
    static void Describe(engine::Type<RotateSelf>& type);

    void SetRotate(bool value);

    void OnUpdate() override;

private:
    float speed = 120; // degrees per second
    bool isRotate = true;
};

} // namespace vistoro
