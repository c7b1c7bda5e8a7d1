/*
 * Runs the registration functions of `Subjects.h` one after another. A new subject needs its call
 * here as well, at the place where the console is to show it.
 */
#include "debug/DeveloperOptions.h"

#include "debug/Subjects.h"

namespace vistoro {

void RegisterDeveloperOptions()
{
    // In the order of the console.
    AddAppOptions();
    AddPropOptions();
    AddDataOptions();
    AddMapOptions();
    AddRateOptions();
    AddInfoOptions();
    AddChestOptions();
    AddAdOptions();
    AddSubscriptionOptions();
    AddStoreOptions();
    AddEventsOptions();
    AddPopupOptions();
    AddChallengeOptions();
    AddCoinLevelOptions();
    AddQuestOptions();
    AddWhereIsOptions();
    AddConfigOptions();
}

} // namespace vistoro
