#pragma once

#include "engine/scene/Component.h"
#include "widgets/Attention.h"

namespace vistoro {

/// Stops the animator of its object while nobody is looking. Without a network a picture's spinner would turn for ever.
class PausesUnwatched : public engine::Component {
public:
    static void Describe(engine::Type<PausesUnwatched>& type);

    void OnEnable() override { attention.Begin(); }
    void OnUpdate() override;

private:
    Attention attention;
};

} // namespace vistoro
