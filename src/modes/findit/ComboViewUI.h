#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace vistoro {

/// "Combo 7": it pops up for a second when things are found one after the other.
class ComboViewUI : public engine::Component {
public:
    static void Describe(engine::Type<ComboViewUI>& type);

    void Show(int count); ///< destroys itself afterwards

private:
    engine::Ref<engine::Label> number;
};

} // namespace vistoro
