#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}

namespace vistoro {

struct EventSubscriptionRead;

/// What one prop costs in coins. Subscribers pay less, and see what others pay.
class CoinPrice : public engine::Component {
public:
    static void Describe(engine::Type<CoinPrice>& type);

    void Show(PropsType prop);
    /// One prop for the coins; false, and the player is told, when there are too few.
    bool Buy() const;

    static int Reduced(int fullPrice); ///< for subscribers

    void OnCreate() override;

private:
    void OnSubscriptionRead(const EventSubscriptionRead&);

    engine::Ref<engine::Label> price, fullPrice;

    PropsType prop {};
    int cost = 0;
};

} // namespace vistoro
