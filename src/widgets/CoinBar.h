#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <memory>

namespace engine {
class Label;
}

namespace vistoro {

class FlyCoinControl;

/// A number of coins that coins fly to: each one that lands gives it a bump and its share of
/// the sum, and the last one makes it exact. It only shows; whoever pays the coins adds them
/// to the player's own.
class CoinCounter : public engine::Component {
public:
    static void Describe(engine::Type<CoinCounter>& type);

    void SetCoinText(int count);
    /// The close action runs once, when the last coin has landed. A flight that begins
    /// before another one has ended goes on from the number of that one.
    void ShowAnimation(const engine::Vector3& coinStartPos, int startCoinCount, int addCoinCount,
        engine::Action closeAction);
    /// For what has flown to `LandingPlace` as one: its coins drop in one after another.
    void TakeIn(int addCoinCount, engine::Action closeAction);
    engine::Vector3 LandingPlace() const;

protected:
    explicit CoinCounter(int mostCoins) : mostCoins(mostCoins) { }

private:
    struct Flight {
        int coins = 0; ///< that fly; each may stand for many
        int sum = 0;
        int counted = 0; ///< what the text has of the sum
        bool isClosed = false;
        engine::Action closeAction;
    };
    std::shared_ptr<Flight> Begin(int addCoinCount, engine::Action closeAction);
    void OnLanded(const std::shared_ptr<Flight>& flight, int number);
    void Count(Flight& flight, int number);
    void Close(Flight& flight);

    int mostCoins; ///< that one flight sends
    engine::Ref<engine::Object> bg; ///< the frame, which bumps
    engine::Ref<engine::Label> coinText;
    engine::Ref<engine::Object> endPoint; ///< where coins land
    engine::Ref<FlyCoinControl> flyCoinControl;

    int shownCount = 0;
    int flights = 0; ///< under way
};

/// The counter on the reward screen of a passed level.
class CoinBar : public CoinCounter {
public:
    static void Describe(engine::Type<CoinBar>& type);
    CoinBar() : CoinCounter(6) { }
};

/// The counter that comes down during a level; see `FlyCoinAtLevelView`.
class LevelQuestCoinEndPos : public CoinCounter {
public:
    static void Describe(engine::Type<LevelQuestCoinEndPos>& type);
    LevelQuestCoinEndPos() : CoinCounter(5) { }
};

} // namespace vistoro
