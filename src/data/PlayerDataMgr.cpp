#include "data/PlayerDataMgr.h"

#include "core/CoroutineTools.h"
#include "core/FileTools.h"
#include "core/SerializeTools.h"
#include "data/AllConfigManager.h"
#include "data/DamagedFile.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace vistoro {

void PlayerDataMgr::InitData()
{
    ReadPlayerData();
    CoroutineTools::Instance()->StartRoutine(OpenFirstMap());
}

void PlayerDataMgr::ReadPlayerData()
{
    if (!engine::Files::Exists(JsonPath())) {
        SaveOrCreatPlayerData();
        return;
    }
    try {
        *playerData = SerializeTools::JsonStringToObj<PlayerData>(FileTools::ReadTextFile(JsonPath()));
    } catch (...) {
        SetDamagedFileAside(JsonPath(), std::current_exception());
    }
}

engine::Task<> PlayerDataMgr::OpenFirstMap()
{
    co_await engine::Until(&AllConfigManager::AllConfigLoaded);
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    const LevelData* first = maps == nullptr ? nullptr : maps->GetLevelData(0);
    if (playerData->PlayerMapInfos.empty() && first != nullptr) {
        playerData->GetOrAddPlayerMapInfo(first->map_id);
    }
}

void PlayerDataMgr::SaveOrCreatPlayerData()
{
    playerData->Save();
}

std::string PlayerDataMgr::JsonPath()
{
    return engine::Folders::Persistent() + "/PlayerData/Data.json";
}

} // namespace vistoro
