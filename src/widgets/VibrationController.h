#pragma once

#include "engine/device/PhoneServices.h"

namespace vistoro {

/// Pulses that the hand feels, unless the player has switched them off.
class VibrationController {
public:
    static void Vibration(engine::Haptic type = engine::Haptic::MediumImpact);
};

} // namespace vistoro
