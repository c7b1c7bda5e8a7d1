#pragma once

#include "content/GameAssetMgr.h"
#include "core/MusicManager.h"
#include "core/SerializeTools.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/async/Routine.h"
#include "engine/scene/Object.h"
#include "engine/storage/Files.h"
#include "sdk/outside/LocalCloudBackend.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "services/TalvoSDKService.h"
#include "start/StartTypes.h"
#include "store/StoreTypes.h"
#include "support/TestApp.h"

#include <fstream>
#include <sstream>

namespace vistoro::test {

/// The game's data without its screens. A test chooses the level lists and what is
/// stored, and begins as often as it likes.
class DataTest : public engine::test::AppTest {
protected:
    DataTest()
    {
        RegisterRemoteConfigs();
        RegisterStartTypes();
        RegisterStoreTypes(); // the store's shelves are data that loads with the rest
        freeMaps = { "a", "b", "c", "d", "e" };
        premiumMaps = { "p", "q" };
    }

    /// Starts the program on what the data folder holds.
    void Begin()
    {
        engine::Files::FinishWriting();
        Restart();
        if (!now.IsNone()) {
            engine::Calendar::Set(now, false);
        }
        Talvo::Analytics::OnFirebaseInitCompleted(); // what is told is written down at once
        GameConfig::InitGameConfig();
        engine::Object::Create("music")->AddComponent<MusicManager>();
        if (!freeMaps.empty()) {
            WriteData("NativeData/new_release.json", Lists());
        }
        AllConfigManager::Init();
        GameAssetMgr::Instance()->Initialize();
        PlayerDataMgr::Instance().InitData();
        app->StepUntil(&AllConfigManager::AllConfigLoaded);
        Step(5);
    }
    /// Steps until it has ended.
    void Await(engine::Task<> task)
    {
        const engine::Routine routine = engine::Start(std::move(task));
        app->StepUntil([&] { return !routine.IsRunning(); });
    }
    void SignIn(const std::string& user = "me")
    {
        Talvo::LocalCloudBackend::Instance().settings.userId = user;
        bool isReady = false;
        TalvoSDKService::Instance().InitService([&] { isReady = true; });
        app->StepUntil([&] { return isReady; });
    }
    static PlayerDataMgr& Manager() { return PlayerDataMgr::Instance(); }
    static const PlayerData& Player() { return *Manager().playerData; }
    static void Change(const std::function<void(PlayerData&)>& changes) { Manager().ChangeTogether(changes); }

    void WriteData(const std::string& path, const std::string& text) const
    {
        engine::Files::Write((dataFolder / path).string(), text);
    }
    std::string ReadData(const std::string& path) const ///< empty when there is no such file
    {
        const std::string file = (dataFolder / path).string();
        return engine::Files::Exists(file) ? engine::Files::ReadText(file) : std::string();
    }

    /// Map ids; with ":yyyyMMddTHHmmss" behind one it opens then.
    static std::string MapList(const std::vector<std::string>& maps)
    {
        MainConfige list;
        for (const std::string& map : maps) {
            LevelData& level = list.new_level_datas.emplace_back();
            level.map_id = map.substr(0, map.find(':'));
            level.unlock_time = map.find(':') == map.npos ? "" : map.substr(map.find(':') + 1);
        }
        return SerializeTools::JsonObjToString(list);
    }
    std::string Lists() const
    {
        engine::Json data = engine::Json::Object();
        data.Set("normalData", MapList(freeMaps));
        data.Set("premiumData", MapList(premiumMaps));
        if (cards > 0) {
            engine::Json allCard = engine::Json::Object();
            for (int card = 0; card < cards; ++card) {
                allCard.Set("card" + std::to_string(card), engine::Json::Object());
            }
            data.Set("whereIsData", engine::Json(engine::Json::Members { { "allCard", allCard } }).Print());
        }
        return data.Print();
    }

    std::vector<std::string> freeMaps, premiumMaps;
    int cards = 0; ///< "card0" and so on, to win in Where-is levels; 0: the shipped ones
    engine::DateTime now { 2026, 12, 1, 12 }; ///< at the start; none: the system's clock
};

} // namespace vistoro::test
