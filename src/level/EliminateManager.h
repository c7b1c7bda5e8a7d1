#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Compares the pairs of a Match level.
class EliminateManager : public ComponentSingleton<EliminateManager> {
public:
    static void Describe(engine::Type<EliminateManager>& type);
};

} // namespace vistoro
