/*
 * Shows two developer buttons and carries out their presses on the active level. Whether they show
 * is worked out again when the component is enabled and when the console opens or closes, as the
 * switches may have been changed there.
 */
#include "debug/OneClickButtons.h"

#include "data/SROptions.h"
#include "engine/console/OptionsConsole.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"

namespace vistoro {

void OneClickButtons::Describe(engine::Type<OneClickButtons>& type)
{
    type.Base<engine::Component>();
    type.Field("buttons", &OneClickButtons::buttons);
    type.Operation("FindNext", &OneClickButtons::FindNext);
    type.Operation("PassLevel", &OneClickButtons::PassLevel);
}

void OneClickButtons::OnCreate()
{
    engine::OptionsConsole::VisibilityChanged().Add({ this, [this](bool) { Refresh(); } });
}

void OneClickButtons::Refresh()
{
    buttons->SetActive(SROptions::IsOpenCheat() && SROptions::Current().OneClickClearance());
}

// Call it only while a level is active: it follows the pointers from the manager to the level
// directly.
MapLevelBase& OneClickButtons::Level()
{
    return *LevelManager::Instance()->ActiveLevelViewBase()->MapLevelBase();
}

void OneClickButtons::FindNext()
{
    const int before = Level().TreasureFindCount();
    constexpr int MostTaps = 2; // a pair takes two
    // Stops as soon as the count rises. A single thing goes from 4 to 5 on the first tap; a pair
    // stays at 4 until the second. The hint is asked for anew each time, and a round without one
    // does nothing.
    for (int i = 0; i < MostTaps && Level().TreasureFindCount() == before; ++i) {
        if (const engine::Ref<engine::Object> next = Level().HintTarget()) {
            Level().FindItem(next);
        }
    }
}

void OneClickButtons::PassLevel()
{
    Level().PassNow();
}

} // namespace vistoro
