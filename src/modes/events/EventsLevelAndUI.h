#pragma once

#include "level/LevelAndUIBase.h"
#include "modes/events/MapLevelEvents.h"

namespace vistoro {

/// The shell of a day of events.
class EventsLevelAndUI : public InternalLevelAndUIBase<MapLevelEvents> {
public:
    EventsLevelAndUI(std::string theme, EventsAsset::Maps allAssets)
        : theme(std::move(theme)),
          allAssets(std::move(allAssets))
    {
    }

protected:
    std::shared_ptr<::vistoro::MapLevelBase> GetMapLevelBase() override;
    const char* ViewName() const override { return "Level_EventsVIew"; }
    void DeleteFiles() override;

private:
    std::string theme;
    EventsAsset::Maps allAssets;
};

} // namespace vistoro
