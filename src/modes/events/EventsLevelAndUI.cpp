#include "modes/events/EventsLevelAndUI.h"

#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> EventsLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelEvents>(theme, allAssets);
}

void EventsLevelAndUI::OnOpenComplete()
{
    LevelAndUIBase::OnOpenComplete();
    ViewMgr::Instance()->TryCloseView(ScreenNamed("BackgroundView"));
}

void EventsLevelAndUI::OnOpenFail()
{
    for (const auto& level : allAssets) { // so that all of it comes anew
        level->DeleteLevelFiles();
        level->CurrentAdapterAsset().TryDelFile();
    }
    LevelAndUIBase::OnOpenFail();
}

} // namespace vistoro
