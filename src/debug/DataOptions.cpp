#include "data/AllConfigManager.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/PlayerData_Prefs.h"
#include "debug/Subjects.h"
#include "engine/app/App.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace vistoro {

namespace {

/// Deletes what is stored. The running game still knows all of it, and would write it back.
class DataOptions {
public:
    static void Describe(engine::Type<DataOptions>& type)
    {
        type.Operation("DebugClearData", &DataOptions::DebugClearData)
            .Category(CheatGroup)
            .Label("清除用户数据（可重新体验新手引导）");
        type.Operation("DebugClearLevelData", &DataOptions::DebugClearLevelData)
            .Category(CheatGroup)
            .Label("清除关卡配置数据");
        type.Operation("DebugClearAllMapAsset", &DataOptions::DebugClearAllMapAsset)
            .Category(CheatGroup)
            .Label("清除所有地图资源");
    }

private:
    void DebugClearData()
    {
        for (const char* folder : { "/PlayerData", "/NativeData", "/GameGlobalData" }) {
            const std::string path = engine::Folders::Persistent() + folder;
            engine::Files::LockFolder(path); // until the next start
            engine::Files::DeleteFolder(path);
        }
        // The copy in the preferences would bring the old player back when the next file is damaged.
        PlayerDataMgr::Instance().ChangeTogether([](PlayerData& player) { player = PlayerData(); });
        PlayerData_Prefs::WriteAll(PlayerData());
        engine::App::Quit();
    }

    /// The game then plays those that ship with it, until it has fetched newer ones.
    void DebugClearLevelData()
    {
        NativeDataManager::DeleteAllLevelData();
        NativeDataManager::DeleteData(AllConfigManager::GetMarkString());
        engine::App::Quit();
    }

    void DebugClearAllMapAsset() { NativeDataManager::DeleteAllMapAsset(); }
};

} // namespace

void AddDataOptions()
{
    AddOptions<DataOptions>();
}

} // namespace vistoro
