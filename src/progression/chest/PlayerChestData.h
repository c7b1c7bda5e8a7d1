#pragma once

#include "data/NativeDataBase.h"

#include <cstdint>
#include <vector>

namespace vistoro {

/// How far the player has come with the chests. They stand on a ladder: each grade needs some
/// finds, and what goes beyond counts for the next one. The ladder begins anew at two in the
/// morning, every few days; in between it can be closed for a while.
///
/// Moments are whole seconds since 1970.
class PlayerChestData : public NativeDataBase<PlayerChestData> {
public:
    static void Describe(engine::Type<PlayerChestData>& type);

    bool isOpen = false;
    int grade = 0; ///< being filled, from 1
    int collect_num = 0; ///< finds in it
    bool isFinish = false; ///< every grade was filled
    std::int64_t openEndTimestamp = 0, closeEndTimestamp = 0; ///< 0: there was no ladder yet

    // Grades whose coins still wait for the player, the oldest first. A grade that is paid stays
    // here for a moment: see `ChestSystem::Collect`.
    std::vector<int> unpaidGrades;
    int paidBefore = 0; ///< chests that were paid before the first of them

    void Init() override; ///< whatever the file holds, the numbers make sense

    bool CanFill() const { return isOpen && !isFinish; }
    void AddFindCount(int num); ///< may fill grades
    void RefreshStatus(); ///< what the clock has changed; to be asked often
    std::int64_t SecondsLeft() const; ///< of the time that runs, open or closed

    // For developers.

    void InitChestData(); ///< the ladder begins anew, and is open
    void PassTime(int seconds); ///< as if it had gone by

private:
    void AddGrade();
    void SwitchStatus();
    void BeginLadder(bool opens);
    void ResetChestTimestamp();
};

} // namespace vistoro
