#include "BenchApp.h"

#include "core/SerializeTools.h"
#include "data/AllConfigData.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Log.h"
#include "engine/storage/Files.h"
#include "start/StartTypes.h"

#include <benchmark/benchmark.h>

namespace vistoro {

namespace {

/// A player who has passed this many maps.
class Veteran {
public:
    explicit Veteran(int maps)
    {
        engine::Log::SetPrinting(false);
        RegisterRemoteConfigs();
        GameConfig::InitGameConfig();
        PlayerDataMgr::Instance().ChangeTogether([&](PlayerData& data) {
            for (int i = 0; i < maps; ++i) {
                data.PlayerMapInfos.Set("map_number_" + std::to_string(i), { i + 1, i, 1, true });
            }
        });
    }

    ~Veteran()
    {
        engine::Files::FinishWriting();
        engine::Log::SetPrinting(true);
    }

    engine::bench::BenchApp app { false };
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
};

/// What a frame pays for a save; the disk works beside it.
void SavePlayerData(benchmark::State& state)
{
    Veteran veteran(500);
    for ([[maybe_unused]] auto _ : state) {
        veteran.player.Save();
    }
}
BENCHMARK(SavePlayerData)->Unit(benchmark::kMicrosecond);

/// Everything that the data does in the frame in which a map is passed.
void CompleteLevel(benchmark::State& state)
{
    Veteran veteran(500);
    for ([[maybe_unused]] auto _ : state) {
        PlayerDataMgr::Instance().CompleteLevel(ELevelType::Find_It, EMainType::Free, "map_number_7");
    }
}
BENCHMARK(CompleteLevel)->Unit(benchmark::kMicrosecond);

void LoadPlayerData(benchmark::State& state)
{
    Veteran veteran(500);
    veteran.player.Save();
    for ([[maybe_unused]] auto _ : state) {
        benchmark::DoNotOptimize(
            SerializeTools::JsonStringToObj<PlayerData>(engine::Files::ReadText(PlayerDataMgr::JsonPath())));
    }
}
BENCHMARK(LoadPlayerData)->Unit(benchmark::kMicrosecond);

/// Both lists of the home screen, with 1,000 maps each.
void BuildMapLists(benchmark::State& state)
{
    Veteran veteran(500);
    MainConfige maps;
    for (int i = 0; i < 1000; ++i) {
        maps.new_level_datas.emplace_back().map_id = "map_number_" + std::to_string(i);
    }
    AllConfigData lists;
    lists.normalData = lists.premiumData = SerializeTools::JsonObjToString(maps);
    engine::Files::Write(
        NativeDataManager::PathOf(AllConfigManager::GetMarkString()), SerializeTools::JsonObjToString(lists));
    AllConfigManager::Init();
    veteran.app->StepUntil(&AllConfigManager::AllConfigLoaded);
    MainMapListViewManager& order = MainMapListViewManager::Instance();
    for ([[maybe_unused]] auto _ : state) {
        order.RefreshFreeListView();
        order.RefreshVipListView();
    }
}
BENCHMARK(BuildMapLists)->Unit(benchmark::kMicrosecond);

} // namespace

} // namespace vistoro
