#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Vector.h"

#include <string>
#include <vector>

namespace engine {
class Label;
}

namespace vistoro {

/// Buttons side by side: when one text must shrink to fit, all texts below this object take its
/// size. It concerns labels with best fit; the small print of badges goes its own way.
class SharedTextSize : public engine::Component {
public:
    static void Describe(engine::Type<SharedTextSize>& type);

    void OnLateUpdate() override;

private:
    /// What a size was picked for.
    struct Fitted {
        engine::Ref<engine::Label> label;
        std::string text;
        engine::Vector2 room;
        bool operator==(const Fitted&) const = default;
    };

    std::vector<Fitted> fitted;
};

} // namespace vistoro
