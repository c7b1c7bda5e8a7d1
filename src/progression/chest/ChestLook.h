#pragma once

#include "widgets/ChestPicture.h"

namespace vistoro {

// Higher grades have finer chests.

/// On the ladder, which has many grades.
inline ChestPicture::Look LookOfGrade(int grade)
{
    return grade <= 3 ? ChestPicture::Look::Wood : grade <= 5 ? ChestPicture::Look::Silver : ChestPicture::Look::Royal;
}

/// Off the ladder: each of the first three has its own.
inline ChestPicture::Look LookOfChest(int grade)
{
    return grade <= 1 ? ChestPicture::Look::Wood : grade == 2 ? ChestPicture::Look::Silver : ChestPicture::Look::Royal;
}

} // namespace vistoro
