#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace vistoro {

/// What one prop costs in coins. Subscribers pay less, and see what others pay.
class CoinPrice : public engine::Component {
public:
    static void Describe(engine::Type<CoinPrice>& type);

    void Show(PropsType prop); ///< also after the player has subscribed
    /// One prop for the coins; false, and the player is told, when there are too few.
    bool Buy() const;

    static int Reduced(int fullPrice); ///< for subscribers

private:
    engine::Ref<engine::Label> price, fullPrice;

    PropsType prop {};
    int cost = 0;
};

} // namespace vistoro
