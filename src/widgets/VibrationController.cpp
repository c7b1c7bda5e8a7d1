#include "widgets/VibrationController.h"

#include "core/MusicManager.h"

namespace vistoro {

void VibrationController::Vibration(engine::Haptic type)
{
    if (!MusicManager::Instance()->isVibrateMute) {
        engine::Haptics::Pulse(type);
    }
}

} // namespace vistoro
