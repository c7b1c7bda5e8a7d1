#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Opens the closed areas of a picture.
class UnlockAreaManager : public ComponentSingleton<UnlockAreaManager> {
public:
    static void Describe(engine::Type<UnlockAreaManager>& type);
};

} // namespace vistoro
