#include "modes/whereis/WhereIsRoad.h"

#include "content/WhereIsAssetAndCard.h"
#include "engine/app/App.h"
#include "level/LevelManager.h"
#include "modes/whereis/WhereIsLevelAndUI.h"

namespace vistoro {

namespace {

struct Running {
    std::shared_ptr<WhereIsLevelAndUI> shell; // the engine keeps none that failed
};

} // namespace

bool OpenWhereIs(const WhereIsAssetAndCard& level)
{
    if (!level.WhereIsAsset->IsAvailable() || LevelManager::LoadType() != LevelManager::ELoadType::NoLoad) {
        return false;
    }
    auto& shell = engine::PerRun<Running>().shell;
    shell = std::make_shared<WhereIsLevelAndUI>(level.WhereIsAsset);
    return shell->OpenLevel({}, {});
}

} // namespace vistoro
