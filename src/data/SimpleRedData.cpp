#include "data/SimpleRedData.h"

#include "engine/storage/Preferences.h"

namespace vistoro {

using engine::Preferences;

bool SimpleRedData::IsShowChallengeRed()
{
    return Preferences::GetBool("IsShowChallengeRed");
}
void SimpleRedData::SetIsShowChallengeRed(bool isShown)
{
    Preferences::SetBool("IsShowChallengeRed", isShown);
}

bool SimpleRedData::IsShowMatchRed()
{
    return Preferences::GetBool("IsShowMatchRed");
}
void SimpleRedData::SetIsShowMatchRed(bool isShown)
{
    Preferences::SetBool("IsShowMatchRed", isShown);
}

bool SimpleRedData::IsShowEventRed()
{
    return Preferences::GetBool("IsShowEventRed");
}
void SimpleRedData::SetIsShowEventRed(bool isShown)
{
    Preferences::SetBool("IsShowEventRed", isShown);
}

} // namespace vistoro
