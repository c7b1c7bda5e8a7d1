#include "modes/events/EventsEntrance.h"

#include "content/ResourceSubstitutionManager.h"
#include "modes/events/EventsLevelAndUI.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "modes/events/ThemeTypeMgr.h"

#include <algorithm>

namespace vistoro {

namespace {

class Entrance : public LevelEntrance {
public:
    Entrance(std::string theme, EventsAsset::Maps levels)
        : LevelEntrance({ GameType::Events, EMainType::Free, levels.front()->SceneID() }),
          theme(std::move(theme)),
          levels(std::move(levels))
    {
    }

    bool IsAvailable() const override
    {
        return std::ranges::all_of(levels, [](const auto& level) { return level->IsAvailable(); });
    }
    float GetProgress() const override
    {
        float sum = 0;
        for (const auto& level : levels) {
            sum += level->DownLoadProgress();
        }
        return sum / static_cast<float>(levels.size());
    }
    void Fetch() override
    {
        for (const auto& level : levels) {
            level->TryDownLoad();
            level->TryMoveFirst();
        }
    }
    std::shared_ptr<LevelAndUIBase> Shell() override { return std::make_shared<EventsLevelAndUI>(theme, levels); }

private:
    const std::string theme;
    const EventsAsset::Maps levels; // one at least
};

} // namespace

std::shared_ptr<LevelEntrance> EventsEntrance()
{
    EventsLevelsDataMgr::Instance().GetTodayLevelsData(); // draws new ones if the day has changed
    const auto today = ResourceSubstitutionManager::Instance().GetEventsAsset();
    return today && !today->EventsMapAssets().empty()
        ? std::make_shared<Entrance>(ThemeTypeMgr::Instance().CurDayName(), today->EventsMapAssets())
        : nullptr;
}

} // namespace vistoro
