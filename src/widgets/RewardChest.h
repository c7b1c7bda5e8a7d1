#pragma once

#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class Animator;
class Image;
class Label;
class Sprite;
} // namespace engine

namespace vistoro {

/// A chest full of coins. Left alone it drops in and springs open; a screen that has other plans
/// decides when:
///
///     chest->Close(RewardChest::Look::Silver);
///     chest->Open(14);
///     coinBar->ShowAnimation(chest->CoinsPosition(), ...); // when the player takes them
///     chest->Empty(14);
class RewardChest : public engine::Component {
public:
    enum class Look { Wood = 0, Silver, Royal };
    struct LookSprites {
        static void Describe(engine::Type<LookSprites>& type);
        engine::Ref<engine::Sprite> body, lid, openLid;
    };

    static void Describe(engine::Type<RewardChest>& type);

    static constexpr double OpeningSeconds = 0.9; ///< until everything about it is to be seen

    void Close(Look look);
    void Open(int coins);
    /// The coins leave; their number stays for a moment.
    void Empty(int coins);
    engine::Vector3 CoinsPosition() const;

private:
    void ShowCoins(bool isThere);

    std::vector<LookSprites> looks; // in the order of `Look`
    engine::Ref<engine::Image> body, lid, openLid;
    engine::Ref<engine::Object> coins;
    engine::Ref<engine::Label> count;
};

} // namespace vistoro
