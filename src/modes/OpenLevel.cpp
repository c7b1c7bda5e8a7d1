#include "modes/OpenLevel.h"

#include "core/GameLog.h"
#include "engine/types/EnumNames.h"
#include "level/LevelAndUIBase.h"
#include "level/LevelManager.h"
#include "modes/DownLoadingAssetsTipView.h"

namespace vistoro {

void OpenLevel(const std::shared_ptr<LevelEntrance>& level, const LevelSteps& steps)
{
    if (!level || !level->MayEnter()) {
        return;
    }
    if (level->IsAvailable()) {
        OpenLevelNow(level, steps);
    } else {
        DownLoadingAssetsTipView::WaitFor(level, [level, steps] { OpenLevelNow(level, steps); });
    }
}

bool OpenLevelNow(const std::shared_ptr<LevelEntrance>& level, const LevelSteps& steps)
{
    // A level that can't open now costs nothing.
    if (!level || !level->IsAvailable()) {
        return false;
    }
    if (LevelManager::LoadType() != LevelManager::ELoadType::NoLoad) {
        GameLog::LogError("不处于闲置状态 level_load_type:" + engine::EnumName(LevelManager::LoadType()));
        return false;
    }
    if (!level->MayEnter()) {
        return false;
    }
    const auto opened = [level, steps] {
        level->OnOpened();
        steps.opened();
    };
    const auto failed = [level, steps] {
        level->OnFailed();
        steps.failed();
    };
    const std::shared_ptr<LevelAndUIBase> shell = level->Shell();
    level->OnOpening(); // first, since a load may fail at once
    if (!shell->OpenLevel(opened, failed)) {
        level->OnFailed();
        return false;
    }
    steps.opening();
    return true;
}

} // namespace vistoro
