/*
 * Counts the living holders in state shared through PerRun. The first one saves the clock's scale
 * and the back key's setting before stopping both, and the last one restores them.
 */
#include "core/Standstill.h"

#include "core/ViewMgr.h"
#include "engine/app/App.h"
#include "engine/app/Clock.h"

namespace vistoro {

namespace {

struct Holders {
    int count = 0;
    // As they were before the first of them.
    float gameSpeed = 1;
    bool wasBackDisabled = false;
};

} // namespace

Standstill::Standstill()
{
    Holders& holders = engine::PerRun<Holders>();
    // If a second holder saved too, it would store scale 0, and the game would stay stopped
    // afterwards.
    if (holders.count++ == 0) {
        holders.gameSpeed = engine::Clock::Scale();
        holders.wasBackDisabled = ViewMgr::DisableBack();
        engine::Clock::SetScale(0);
        ViewMgr::SetDisableBack(true);
    }
}

Standstill::~Standstill()
{
    Holders& holders = engine::PerRun<Holders>();
    if (--holders.count == 0) {
        engine::Clock::SetScale(holders.gameSpeed);
        ViewMgr::SetDisableBack(holders.wasBackDisabled);
    }
}

} // namespace vistoro
