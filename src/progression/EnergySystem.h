#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// The energy that challenges cost.
class EnergySystem : public ComponentSingleton<EnergySystem> {
public:
    static void Describe(engine::Type<EnergySystem>& type);
};

} // namespace vistoro
