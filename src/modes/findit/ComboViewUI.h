#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace vistoro {

/// "Combo 7": it pops up for a second when things are found one after the other. The longer the
/// row, the larger the letters and the higher the sound.
class ComboViewUI : public engine::Component {
public:
    static void Describe(engine::Type<ComboViewUI>& type);

    void Show(int count, int first); ///< `first`: the shortest row that shows. Destroys itself afterwards

private:
    engine::Ref<engine::Label> word, number;
};

} // namespace vistoro
