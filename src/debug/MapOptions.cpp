/*
 * Opens maps as if the player had passed those before them, and sets how announced maps and the
 * first map are treated. `mapIndex` is the one piece of state: `MapID` turns it into a map's id or
 * the text "null", and the operations that work on that place stop when they get "null". Both
 * unlocking operations call `Pass` for each map within one `ChangeTogether`, then raise
 * `EventRestoreProgress`.
 */
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "debug/Subjects.h"
#include "engine/app/App.h"

namespace vistoro {

namespace {

const std::vector<std::string>& FreeMaps()
{
    return MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
}

/// As if the player had passed the map's Find-it level: the next one opens.
void Pass(PlayerData& player, const std::string& map)
{
    // A map that was passed before is left alone, and the one after it isn't unlocked again
    // either.
    if (player.IsMapPassed(ELevelType::Find_It, map)) {
        return;
    }
    player.PassMap(ELevelType::Find_It, map);
    const GameGlobalData& lists = GameGlobalData::Instance();
    // Looks one place further in the free list: passing the map at place 4 unlocks the one at 5.
    // An empty id means that there is none to unlock.
    const std::string next = lists.GetViewMapID(EMainType::Free, lists.GetViewIndex(EMainType::Free, map) + 1);
    if (!next.empty()) {
        player.UnlockNewMap(next);
    }
}

/// Which maps are open. Those of the home screen's free list count from 0.
class MapOptions {
public:
    static void Describe(engine::Type<MapOptions>& type)
    {
        constexpr const char* Group = "地图解锁";
        type.Property(
                "CheatEnableTestNoviceMap", [](const MapOptions&) { return SROptions::cheatEnableTestNoviceMap(); },
                [](MapOptions&, bool isOn) { SROptions::SetCheatEnableTestNoviceMap(isOn); })
            .Category(Group)
            .Label("是否开启新手地图替换测试");
        type.Property(
                "CheatClosePrognostic", [](const MapOptions&) { return SROptions::Current().CheatClosePrognostic(); },
                [](MapOptions&, bool isOn) {
                    SROptions::Keep(&SROptions::DeBugData::cheatClosePrognostic, isOn, true);
                })
            .Category(Group)
            .Label("关闭预告地图的功能");
        type.Property(
                "CheatEnableShowAllPrognosticLevel",
                [](const MapOptions&) { return SROptions::Current().CheatEnableShowAllPrognosticLevel(); },
                &MapOptions::ShowAnnouncedMaps)
            .Category(Group)
            .Label("显示全部的预告关卡");
        type.Field("MapIndex", &MapOptions::mapIndex).Category(Group).Label("解锁地图下标");
        type.Property("MapID", &MapOptions::MapID).Category(Group).Label("地图ID");
        type.Operation("UnlockMap", &MapOptions::UnlockMap).Category(Group).Label("地图解锁");
        type.Operation("UnlockAllCurrent", &MapOptions::UnlockAllCurrent).Category(Group).Label("解锁当前所有关卡");
        type.Operation("CheatSetTestNoviceMapID", &MapOptions::CheatSetTestNoviceMapID)
            .Category(Group)
            .Label("当前地图ID作为新手地图");
    }

private:
    // Seen in the console as the map's id. `MapID` returns a `std::string`, so comparing with this
    // compares the text, not the pointer.
    static constexpr const char* NoMap = "null";

    void ShowAnnouncedMaps(bool isOn)
    {
        if (!SROptions::Current().CheatClosePrognostic()) { // no map is announced then: all are open
            SROptions::Keep(&SROptions::DeBugData::cheatEnableShowAllPrognosticLevel, isOn, true);
        }
    }

    std::string MapID() const
    {
        const auto config = AllConfigManager::NormalConfige();
        const std::string map = GameGlobalData::Instance().GetViewMapID(EMainType::Free, mapIndex);
        // The order matters: the config is used only after it is known to exist, and is asked only
        // for an id that isn't empty.
        const bool isKnown = config && !map.empty() && config->GetLevelData(map) != nullptr;
        return isKnown ? map : NoMap;
    }

    void UnlockMap()
    {
        // Ends before the progress changes or an event is raised.
        if (MapID() == NoMap) {
            return;
        }
        PlayerDataMgr::Instance().ChangeTogether([&](PlayerData& player) {
            // The chosen place is included: with `mapIndex` 2 the maps at 0, 1 and 2 are passed,
            // and `Pass` unlocks the one at 3. Index 0 passes just the first map.
            for (int i = 0; i <= mapIndex; ++i) {
                Pass(player, FreeMaps()[static_cast<std::size_t>(i)]);
            }
        });
        // Raised once for the whole batch, after the last map.
        EventMgr::Instance().Raise(EventRestoreProgress());
    }

    void UnlockAllCurrent()
    {
        const auto config = AllConfigManager::NormalAndPremiumConfige();
        PlayerDataMgr::Instance().ChangeTogether([&](PlayerData& player) {
            for (const std::string& map : FreeMaps()) {
                const LevelData* level = config->GetLevelData(map);
                // Maps without level data, or whose data doesn't count them as unlocked, aren't
                // passed. Such a map can still be unlocked for the player, when it follows one
                // that is passed here.
                if (level != nullptr && level->IsUnLock()) {
                    Pass(player, map);
                }
            }
        });
        EventMgr::Instance().Raise(EventRestoreProgress());
    }

    void CheatSetTestNoviceMapID()
    {
        if (MapID() == NoMap) {
            return;
        }
        SROptions::SetCheatNoviceMapID(MapID());
        // With the test switch off the id is just kept and the game runs on.
        if (SROptions::cheatEnableTestNoviceMap()) {
            engine::App::Quit(); // the first map is chosen at the start
        }
    }

    int mapIndex = 0;
};

} // namespace

void AddMapOptions()
{
    AddOptions<MapOptions>();
}

} // namespace vistoro
