#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// An arrow that bobs to say: here.
class ArrowAnimation : public engine::Component {
public:
    static void Describe(engine::Type<ArrowAnimation>& type);

    void OnEnable() override;
    void OnDisable() override;
};

} // namespace vistoro
