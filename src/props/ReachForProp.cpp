#include "props/ReachForProp.h"

#include "data/PlayerDataMgr.h"
#include "level/LevelManager.h"
#include "level/LevelViewBase.h"
#include "level/MapLevelBase.h"
#include "services/Analytics.h"
#include "store/StoreDoor.h"

namespace vistoro {

namespace {

void ReportTap(PropsType prop, Analytics::ELevelItemType outcome)
{
    const LevelPlace place = LevelManager::Instance()->CurrentPlace();
    switch (prop) {
    case PropsType::Magnifier:
        Analytics::LevelHintClk(place, outcome);
        break;
    case PropsType::Hourglasses:
        Analytics::LevelHourglassesClk(place, outcome);
        break;
    case PropsType::Battery:
        Analytics::BatteryClk(place, outcome);
        break;
    case PropsType::Compass:
        Analytics::CompassClick(place, outcome);
        break;
    case PropsType::Coin:
        break;
    }
}

} // namespace

bool IsAnythingHidden()
{
    const auto& shell = LevelManager::Instance()->ActiveLevelViewBase();
    return shell && shell->LevelViewBase() && !shell->LevelViewBase()->IsOver()
        && !shell->MapLevelBase()->ItemsInReach().empty();
}

bool ReachForProp(PropsType prop)
{
    const bool isOwned = PlayerDataMgr::Instance().GetItemCount(prop) > 0;
    ReportTap(prop, isOwned ? Analytics::ELevelItemType::use : Analytics::ELevelItemType::popup);
    if (!isOwned) {
        StoreDoor::OpenProp(prop);
    }
    return isOwned;
}

} // namespace vistoro
