#include "level/LevelAndUIBase.h"

#include "core/CoroutineTools.h"
#include "core/CrashReports.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/ScreenNamed.h"
#include "core/ViewMgr.h"
#include "engine/types/EnumNames.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/LevelStatisticsData.h"
#include "level/LevelViewBase.h"
#include "level/LoadingView.h"
#include "level/MapLevelBase.h"
#include "level/QueueTaskManager.h"
#include "services/FirebaseUtil.h"
#include "widgets/EffecrManager.h"

namespace vistoro {

using LoadType = LevelManager::ELoadType;

float LevelAndUIBase::LevelTimeCount() const
{
    return static_cast<float>(LevelStatisticsData::Current().mapTime);
}

bool LevelAndUIBase::OpenLevel(engine::Action complete, engine::Action fail)
{
    QueueTaskManager::Instance().ClearQueueTaskList(QueueTaskScenesType::MainEffect);
    QueueTaskManager::Instance().ClearQueueTaskList(QueueTaskScenesType::Normal);

    FirebaseUtil::LogMessage("level_load_type:" + engine::EnumName(LevelManager::LoadType()));
    if (LevelManager::LoadType() != LoadType::NoLoad) {
        GameLog::LogError("不处于闲置状态");
        return false;
    }

    mapLevel = GetMapLevelBase();
    mapLevel->Bind(this);
    onOpenComplete = std::move(complete);
    onOpenFail = std::move(fail);
    LevelManager::SetLoadType(LoadType::Loading);

    ViewMgr::Instance()->ForgetLoading();
    // The curtain first: a file that is missing fails the load within the next call.
    ViewMgr::Instance()->ShowView<LoadingView>();
    MusicManager::Instance()->StopEffectMusic(ESoundType::Success); // a quick player has cut the last fanfare short
    LevelManager::Instance()->LoadLevel(
        shared_from_this(), { this, &LevelAndUIBase::OnOpenCompleteAction }, { this, &LevelAndUIBase::OnOpenFail });
    return true;
}

void LevelAndUIBase::OnOpenCompleteAction()
{
    CoroutineTools::Instance()->AddUpdateFunction({ LevelManager::Instance().Get(), &LevelManager::UpdateLevelTime });

    const auto level = mapLevel;
    ViewMgr::Instance()->ShowView(ScreenNamed(ViewName()),
        { .before = { this,
              [this](
                  const engine::Ref<ViewBase>& view) { dynamic_cast<::vistoro::LevelViewBase&>(*view).Bind(this); } },
            .opened = { this,
                [this, level](const engine::Ref<ViewBase>& view) {
                    if (level == mapLevel && LevelManager::LoadType() == LoadType::Loading) {
                        OnViewShown(dynamic_cast<::vistoro::LevelViewBase*>(view.Get()));
                    } else {
                        view->CloseSelf(); // the level was left while its screen loaded
                    }
                } },
            .failed = { level.get(), &::vistoro::MapLevelBase::OnViewMissing } });
}

void LevelAndUIBase::OnViewShown(const engine::Ref<::vistoro::LevelViewBase>& view)
{
    levelView = view;
    if (const auto curtain = ViewMgr::Instance()->GetView<LoadingView>()) {
        curtain->CloseLoading();
    }
    LevelManager::SetLoadType(LoadType::Loaded);
    if (!mapLevel->MapLevelData().noShowEffect) {
        EffecrManager::Instance()->ShowEffect();
    }
    QueueTaskManager::Instance().ClearQueueTaskList(QueueTaskScenesType::MainEffect);
    std::exchange(onOpenComplete, {})();
    OnOpenComplete();
}

void LevelAndUIBase::OnOpenComplete()
{
    ViewMgr::Instance()->CloseView(ScreenNamed("BackgroundView"));
    mapLevel->OnUIOpenComplete();
}

/// The failed level has been cleared away.
void LevelAndUIBase::OnOpenFail()
{
    DeleteFiles();
    std::exchange(onOpenFail, {})();
}

void LevelAndUIBase::UnLoadLevel(engine::Action completion, bool)
{
    if (LevelManager::LoadType() == LoadType::NoLoad) {
        completion(); // nothing is loaded: unloading it once more would keep the next level from opening
        return;
    }
    unloadCompletions.push_back(std::move(completion));
    if (LevelManager::LoadType() == LoadType::Unloading) {
        return; // joins the one that runs
    }
    CoroutineTools::Instance()->RemoveUpdateFunction(
        { LevelManager::Instance().Get(), &LevelManager::UpdateLevelTime });
    LevelStatisticsData::Reset();
    LevelManager::SetLoadType(LoadType::Unloading);
    ViewMgr::Instance()->TryCloseView(ScreenNamed(ViewName()));
    EventMgr::Instance().Raise(LevelPopViewCloseEvent());
    LevelManager::Instance()->UnLoadLevel({ this, &LevelAndUIBase::OnUnLoaded });
}

void LevelAndUIBase::OnUnLoaded()
{
    LevelManager::SetLoadType(LoadType::NoLoad);
    for (const engine::Action& completion : std::exchange(unloadCompletions, {})) {
        CrashReports::Guard([&] { completion(); });
    }
}

} // namespace vistoro
