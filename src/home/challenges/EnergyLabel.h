#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
class Slider;
} // namespace engine

namespace vistoro {

/// The energy for challenges, and when the next point comes.
class EnergyLabel : public engine::Component {
public:
    static void Describe(engine::Type<EnergyLabel>& type);

    static std::string GetRecoverTimeString(int seconds); ///< "00:59"

    void OnUpdate() override;

private:
    engine::Ref<engine::Label> energyText, recoverTimeText;
    engine::Ref<engine::Slider> bar;
    int shownPoints = -1, shownSeconds = -1;
};

} // namespace vistoro
