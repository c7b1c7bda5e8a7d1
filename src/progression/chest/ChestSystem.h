#pragma once

#include "core/Singleton.h"
#include "progression/chest/PlayerChestData.h"

#include <memory>
#include <optional>

namespace vistoro {

/// A chest that was filled, and whose coins wait for the player.
struct ChestReward {
    int number = 0; ///< of all chests that this player was ever paid, from 0
    int grade = 0;
    int coins = 0;
};

/// The rules of the chest that finds fill. The coins of a filled grade are owed from the very
/// find on, whatever becomes of the screens that hand them over: whoever shows a level asks for
/// the `NextReward`, and `Collect` pays each once.
class ChestSystem : public Singleton<ChestSystem> {
public:
    void Init() override;

    bool IsEnable() const; ///< this player has chests
    bool CompleteChest() const { return !playerChestData->CanFill(); } ///< nothing to earn before the next ladder
    const PlayerChestData& Progress() const { return *playerChestData; }
    void RefreshChestStatus() { playerChestData->RefreshStatus(); }

    struct Filled {
        int grade = 0;
        int collectNum = 0; ///< with what goes beyond it
    };
    /// Counts finds. Tells of the grade that they have filled.
    std::optional<Filled> AddFindProgress(int num);

    std::optional<ChestReward> NextReward(); ///< the oldest one that waits
    /// Pays so many coins for it; they may be a multiple of its own. False when it was paid before.
    static bool Collect(const ChestReward& reward, int coins);

private:
    void ForgetPaid();

    std::shared_ptr<PlayerChestData> playerChestData;
};

} // namespace vistoro
