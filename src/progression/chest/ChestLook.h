#pragma once

#include "widgets/RewardChest.h"

namespace vistoro {

/// Higher grades have finer chests.
inline RewardChest::Look LookOfGrade(int grade)
{
    return grade <= 3 ? RewardChest::Look::Wood : grade <= 5 ? RewardChest::Look::Silver : RewardChest::Look::Royal;
}

} // namespace vistoro
