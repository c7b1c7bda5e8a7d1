#include "level/LevelManager.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/ViewMgr.h"
#include "data/CurrentLevel.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/scene/Template.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelStatisticsData.h"
#include "level/MapLevelBase.h"
#include "level/UseMagnifier.h"
#include "services/FirebaseUtil.h"
#include "widgets/EffecrManager.h"

namespace vistoro {

namespace {

struct RunningLevel {
    LevelManager::ELoadType loadType = LevelManager::ELoadType::NoLoad;
};

struct QueuePopViewUserData {
    LevelPopupView popupView;
    QueueTaskScenesType queueTaskScenesType;
};

void AddTask(
    LevelPopSort sort, QueueTaskScenesType scenesType, std::function<void(const std::any&)> trigger, std::any userData)
{
    QueueTaskManager& queues = QueueTaskManager::Instance();
    queues.AddQueueTask(
        scenesType, { std::move(trigger), 100 - static_cast<int>(sort), std::move(userData), QueueTaskType::PopUp });
    queues.TriggerQueueTask(scenesType);
}

void OnQueueTaskTriggerPopupView(const std::any& userData)
{
    const auto& data = std::any_cast<const QueuePopViewUserData&>(userData);
    data.popupView.ShowByQueueTask(data.queueTaskScenesType);
}

void OnQueueTaskTriggerAction(const std::any& userData)
{
    std::any_cast<const engine::Action&>(userData)();
}

} // namespace

void LevelManager::Describe(engine::Type<LevelManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("UseMagnifier", &LevelManager::useMagnifier);
    type.Field("TreasureWhiteBackground", &LevelManager::treasureWhiteBackground);
}

void LevelManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    eventsAnalyticsData = AnalyticsEventsData::GetAnalyticsData();
    EventMgr::Instance().AddListener<PropertyHintRest>({ this, &LevelManager::PropertyHitRest });
    EventMgr::Instance().AddListener<ViewChange>({ this, &LevelManager::SuspendPropertyHintTime });
}

LevelManager::ELoadType LevelManager::LoadType()
{
    return engine::PerRun<RunningLevel>().loadType;
}

void LevelManager::SetLoadType(ELoadType value)
{
    engine::PerRun<RunningLevel>().loadType = value;
}

std::string LevelManager::currentMapID() const
{
    const MapLevelBase* level = activeLevelViewBase ? activeLevelViewBase->MapLevelBase() : nullptr;
    return level ? level->MapID() : std::string();
}

EMainType LevelManager::CurrentEMainType() const
{
    const MapLevelBase* level = activeLevelViewBase ? activeLevelViewBase->MapLevelBase() : nullptr;
    return level ? level->EMainType() : EMainType::Free;
}

LevelPlace LevelManager::CurrentPlace() const
{
    const MapLevelBase* level = activeLevelViewBase ? activeLevelViewBase->MapLevelBase() : nullptr;
    return level ? level->Place() : LevelPlace();
}

void LevelManager::ReportConversion(const std::string& type) const
{
    std::string failure = "ActiveLevelViewBase is null. convert to " + type;
    if (activeLevelViewBase) {
        FirebaseUtil::SetCustomData("level_type", engine::EnumName(currentGameType));
        FirebaseUtil::SetCustomData("map_id", currentMapID());
        failure = "Convert fail to " + type;
    }
    FirebaseUtil::LogException(std::make_exception_ptr(engine::InvalidOperation(failure)));
}

void LevelManager::LoadLevel(
    const std::shared_ptr<LevelAndUIBase>& shell, engine::Action completeAction, engine::Action failAction)
{
    activeLevelViewBase = shell;
    loadingTime = engine::Clock::UnscaledTime();
    MapLevelBase& level = *shell->MapLevelBase();
    currentGameType = level.GameType();
    currentLevelType = level.LevelType();
    if (currentLevelType == ELevelType::Find_It) {
        PlayerDataMgr::Instance().playerData->SetMapIsOpen(level.MapID());
    }
    mapAnalyticsData = AnalyticsData::GetAnalyticsData(currentGameType, level.MapID());
    CurrentLevel::Instance() = { level.MapID(),
        [played = engine::Ref<MapLevelBase>(&level)] { return played ? played->TreasureFindCount() : 0; } };
    level.LoadLevel(std::move(completeAction), std::move(failAction));
}

void LevelManager::UnLoadLevel(engine::Action completeAction)
{
    activeLevelViewBase->MapLevelBase()->UnLoadLevel({ this, [completeAction = std::move(completeAction)] {
                                                          completeAction();
                                                          EffecrManager::Instance()->HitEffect();
                                                      } });
}

void LevelManager::UpdateLevelTime()
{
    LevelStatisticsData::Current().mapTime += engine::Clock::Step();
}

void LevelManager::UnLoadCurrentLevelAndUi(engine::Action completeAction)
{
    if (const auto shell = activeLevelViewBase) {
        shell->UnLoadLevel(std::move(completeAction), false);
    }
}

void LevelManager::LoadFailUnLoadCurrentLevelAndUi(engine::Action completeAction)
{
    if (const auto shell = activeLevelViewBase) {
        shell->UnLoadLevel(std::move(completeAction), true);
    }
}

void LevelManager::UnLoadCurrentEventsLevel(engine::Action completeAction)
{
    if (activeLevelViewBase) {
        UnLoadLevel(std::move(completeAction));
    }
}

void LevelManager::AddPopupViewInQueueTask(LevelPopSort sort, LevelPopupView popupView, QueueTaskScenesType scenesType)
{
    if (ViewMgr::Instance()->IsViewShow(*popupView.viewType)) {
        return;
    }
    GameLog::LogFormat("关卡内弹窗列表添加{0}弹窗", popupView.viewType->Name());
    AddTask(sort, scenesType, &OnQueueTaskTriggerPopupView, QueuePopViewUserData { std::move(popupView), scenesType });
}

void LevelManager::AddActionInQueueTask(engine::Action action, LevelPopSort sort, QueueTaskScenesType scenesType)
{
    AddTask(sort, scenesType, &OnQueueTaskTriggerAction, std::move(action));
}

} // namespace vistoro
