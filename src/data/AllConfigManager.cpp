#include "data/AllConfigManager.h"

#include "content/GameAssetMgr.h"
#include "core/GameLog.h"
#include "core/SerializeTools.h"
#include "engine/app/App.h"
#include "engine/assets/Assets.h"

namespace vistoro {

namespace {

struct Lists {
    std::shared_ptr<const MainConfige> normalConfige, premiumConfige;
    bool AllConfigLoaded = false;
};

Lists& TheLists()
{
    return engine::PerRun<Lists>();
}

/// The list that ships with the game. One that is missing or broken leaves the old one in place.
void LoadPackaged(const char* name, std::shared_ptr<const MainConfige>& list)
{
    const engine::Ref<engine::TextAsset> text =
        GameAssetMgr::Instance()->LoadAsset<engine::TextAsset>(std::string("LevelConfigs/") + name);
    if (!text) {
        GameLog::LogError(std::string("配置不存在 ") + name);
        return;
    }
    try {
        list = std::make_shared<const MainConfige>(SerializeTools::JsonStringToObj<MainConfige>(text->Text()));
    } catch (const engine::Failure& failure) {
        GameLog::LogError(std::string("LevelConfigs/") + name + ": " + failure.what());
    }
}

} // namespace

void AllConfigManager::Init()
{
    LoadData();
}

void AllConfigManager::LoadData()
{
    LoadPackaged("normal", TheLists().normalConfige);
    LoadPackaged("premium", TheLists().premiumConfige);
    TheLists().AllConfigLoaded = true;
}

bool AllConfigManager::AllConfigLoaded()
{
    return TheLists().AllConfigLoaded;
}

std::shared_ptr<const MainConfige> AllConfigManager::NormalConfige()
{
    return TheLists().normalConfige;
}

std::shared_ptr<const MainConfige> AllConfigManager::PremiumConfige()
{
    return TheLists().premiumConfige;
}

} // namespace vistoro
