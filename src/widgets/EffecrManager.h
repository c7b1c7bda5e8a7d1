#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Clouds and sparks over a level's picture.
class EffecrManager : public ComponentSingleton<EffecrManager> {
public:
    static void Describe(engine::Type<EffecrManager>& type);
};

} // namespace vistoro
