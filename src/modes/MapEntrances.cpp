#include "modes/MapEntrances.h"

#include "data/PlayerDataMgr.h"
#include "modes/MainLevel.h"

namespace vistoro {

namespace {

class MapEntrance : public LevelEntrance {
public:
    MapEntrance(const MainLevel& map, GameType mode, engine::Ref<DownloadSet> files,
        const std::shared_ptr<LevelAndUIBase>& shell)
        : LevelEntrance({ mode, map.eMainType, map.mapID }),
          files(std::move(files)),
          shell(shell)
    {
    }

    bool IsAvailable() const override { return files->IsAvailable(); }
    float GetProgress() const override { return files->DownLoadProgress(); }
    void Fetch() override
    {
        files->QueueFiles();
        files->TryMoveFirst();
    }
    std::shared_ptr<LevelAndUIBase> Shell() override { return shell.lock(); }

private:
    const engine::Ref<DownloadSet> files;
    const std::weak_ptr<LevelAndUIBase> shell; // the map keeps it; it may keep this entrance
};

/// Each visit costs passes of the other two modes.
class BonusEntrance : public MapEntrance {
public:
    using MapEntrance::MapEntrance;
    void OnOpened() override
    {
        PlayerDataMgr::Instance().ChangeTogether(
            [&](PlayerData& player) { player.AddCoinLevelUseCount(Place().mapID); });
    }
};

} // namespace

std::shared_ptr<LevelEntrance> FinditEntrance(const MainLevel& map)
{
    return std::make_shared<MapEntrance>(map, GameType::FindIt, map.finditMapAsset, map.findit);
}

std::shared_ptr<LevelEntrance> MatchEntrance(const MainLevel& map)
{
    return map.match ? std::make_shared<MapEntrance>(map, GameType::Match, map.matchMapAsset, map.match) : nullptr;
}

std::shared_ptr<LevelEntrance> CoinEntrance(const MainLevel& map)
{
    return map.coin ? std::make_shared<BonusEntrance>(map, GameType::Coin, map.coinLevel, map.coin) : nullptr;
}

} // namespace vistoro
