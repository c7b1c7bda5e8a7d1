#include "modes/events/EventsLevelAndUI.h"

namespace vistoro {

std::shared_ptr<::vistoro::MapLevelBase> EventsLevelAndUI::GetMapLevelBase()
{
    return std::make_shared<MapLevelEvents>(theme, allAssets);
}

void EventsLevelAndUI::DeleteFiles()
{
    for (const auto& level : allAssets) {
        level->DeleteLevelFiles();
        level->CurrentAdapterAsset().TryDelFile();
    }
}

} // namespace vistoro
