#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class CanvasGroup;
}

namespace vistoro {

/// Shows the parts of an explanation one after another, so that it is read in order. It begins
/// anew whenever its object appears, and ends with it.
///
///     { "type": "SteppedReveal", "parts": [ "Title", "First", "Arrow", "Second" ] }
class SteppedReveal : public engine::Component {
public:
    static void Describe(engine::Type<SteppedReveal>& type);

    void OnEnable() override;
    void OnDisable() override;

private:
    engine::Task<> Reveal();

    std::vector<engine::Ref<engine::CanvasGroup>> parts; // in the order of reading
    float waitTime = 0.3f; // seconds for each
};

} // namespace vistoro
