#pragma once

#include "engine/async/Task.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "widgets/ChestPicture.h"

namespace engine {
class Label;
} // namespace engine

namespace vistoro {

class CoinCounter;

/// A chest full of coins. Left alone it drops in and springs open; a screen that has other plans
/// decides when:
///
///     chest->Close(ChestPicture::Look::Silver);
///     chest->Open(14);
///     chest->Empty(42, coinBar, before, leave); // the player has watched a film for them
class RewardChest : public engine::Component {
public:
    static void Describe(engine::Type<RewardChest>& type);

    static constexpr double ShakingSeconds = 0.7;
    static constexpr double OpeningSeconds = 0.9; ///< until everything about it is to be seen

    void Close(ChestPicture::Look look);
    void StandAt(const ChestPicture& place); ///< as large as that one
    void Shake(); ///< still closed
    void Open(int coins);
    /// So many coins fly to the counter, which had `before`; the player owns them already. When
    /// they have become more than were in the chest, their number counts up first. `landed` runs
    /// after the last one, unless the chest is gone by then.
    void Empty(int paid, const engine::Ref<CoinCounter>& counter, int before, engine::Action landed);

private:
    engine::Task<> SendCoins(int paid, engine::Ref<CoinCounter> counter, int before, engine::Action landed);
    int Count() const { return shownCoins; }
    void SetCount(int coins);

    engine::Ref<ChestPicture> picture;
    engine::Ref<engine::Object> coins;
    engine::Ref<engine::Label> count;

    int shownCoins = 0;
};

} // namespace vistoro
