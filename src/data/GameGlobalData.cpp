#include "data/GameGlobalData.h"

#include "core/FileTools.h"
#include "core/GameDefine.h"
#include "core/ListUtil.h"
#include "core/SerializeTools.h"
#include "core/TimeUtil.h"
#include "data/DamagedFile.h"
#include "data/EventsDay.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "data/SimpleRedData.h"
#include "engine/app/Clock.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

using engine::Files;
using engine::Folders;

namespace {

/// Folders of old versions; the game goes on when one can't be deleted.
bool DeleteOldFolder(const std::string& folder)
{
    try {
        return Files::DeleteFolder(folder);
    } catch (...) {
        FirebaseUtil::LogException(std::current_exception());
        return false;
    }
}

} // namespace

void GameGlobalData::InitGameData()
{
    RemoveOldConfigCache();
}

void GameGlobalData::RemoveOldConfigCache() const
{
    DeleteOldFolder(Folders::Persistent() + "/levelConfig");
}

LocalData& GameGlobalData::LocalData()
{
    GameGlobalData& data = Instance();
    if (data._localData == nullptr) {
        data._localData = std::make_unique<::vistoro::LocalData>();
        data.InitGameLocalData();
        // Changes wait for the next frame, which may never come when the player leaves the game.
        engine::App::OnPause([](bool isPaused) {
            if (isPaused) {
                LocalData().SaveWaitingData();
            }
        });
        engine::App::OnQuit([] { LocalData().SaveWaitingData(); });
    }
    return *data._localData;
}

void GameGlobalData::LoadLocalData()
{
    const std::string path = GameDefine::GameGlobalLocalData();
    _localData->deleteOnceEventsABAssets = true; // without the file no old version was here
    if (!Files::Exists(path)) {
        _localData->SaveData();
        return;
    }
    try {
        const engine::Json data = engine::Json::Parse(FileTools::ReadTextFile(path));
        auto read = std::make_unique<::vistoro::LocalData>();
        engine::ReadObject(
            engine::TypeOf<::vistoro::LocalData>(), read.get(), data, { engine::JsonFlavour::Compact, nullptr });
        _localData = std::move(read);
    } catch (...) {
        SetDamagedFileAside(path, std::current_exception());
    }
}

void GameGlobalData::InitGameLocalData()
{
    LoadLocalData();
    _localData->SetIsNewDay(!TimeUtil::IsToday(_localData->lastGameTimestamp));
    if (_localData->IsNewDay()) {
        SimpleRedData::SetIsShowChallengeRed(true);
    }
    if (!_localData->deleteOnceEventsABAssets) { // only once: what lies there later is this version's
        const std::string folder = Folders::Persistent() + "/AllLevelAssets/Events";
        _localData->deleteOnceEventsABAssets = !Files::FolderExists(folder) || DeleteOldFolder(folder);
    }
    InitEvent();
    _localData->lastGameTimestamp = TimeUtil::GetCurrentTimeStamp();
    _localData->SaveData();
}

void GameGlobalData::InitEvent()
{
    const int neededLevel = GameConfig::GetConfig<EventsRemoteConfig>()->number_of_levels_required_to_unlock_the_events;
    if (PlayerDataMgr::Instance().playerData->GetPlayerUnlockLevel() < neededLevel) {
        return;
    }
    if (EventsDay::Of(LocalData().lastEventTimestamp) != EventsDay::Today()) {
        SimpleRedData::SetIsShowEventRed(true);
        LocalData().lastEventTimestamp = TimeUtil::GetCurrentTimeStamp();
        LocalData().SaveData();
    }
}

void GameGlobalData::SeeEvent()
{
    InitEvent(); // first, since a new day lights the red dot that goes out here
    SimpleRedData::SetIsShowEventRed(false);
}

void GameGlobalData::SetNonIAPCoin(int coins)
{
    LocalData().nonIAPCoin = std::max(0, coins);
    LocalData().SaveData();
    Analytics::SetUserProperty("noniap_coin", std::to_string(NonIAPCoin()));
}

void GameGlobalData::SetIAPCoin(int coins)
{
    LocalData().iapCoin = std::max(0, coins);
    LocalData().SaveData();
    Analytics::SetUserProperty("iap_coin", std::to_string(IAPCoin()));
}

bool GameGlobalData::MainFreeMapIsUnlocked(const std::string& mapID)
{
    const PlayerData& player = *PlayerDataMgr::Instance().playerData;
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(EMainType::Free);
    if (player.GetMainLevel() >= static_cast<int>(maps.size()) || player.IsMapOwned(mapID)) {
        return true;
    }
    const int index = Instance().GetViewIndex(EMainType::Free, mapID);
    return index <= 0 || player.IsMapPassed(ELevelType::Find_It, maps[static_cast<std::size_t>(index) - 1]);
}

int GameGlobalData::GetViewIndex(EMainType levelType, const std::string& mapID) const
{
    return ListUtil::Find(MainMapListViewManager::Instance().GetShowMapList(levelType),
        [&](const std::string& map) { return map == mapID; });
}

std::string GameGlobalData::GetViewMapID(EMainType levelType, int index) const
{
    return ListUtil::GetElement(MainMapListViewManager::Instance().GetShowMapList(levelType), index);
}

} // namespace vistoro
