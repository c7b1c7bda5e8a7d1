#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// A page that explains something piece by piece: each piece grows into its place when the
/// one before it has arrived. It begins anew whenever the page comes up.
class StepReveal : public engine::Component {
public:
    static void Describe(engine::Type<StepReveal>& type);

    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Task<> Reveal();

    std::vector<engine::Ref<engine::Object>> steps;
    float waitTime = 0.3f; // seconds for one
    engine::Routine revealing;
};

} // namespace vistoro
