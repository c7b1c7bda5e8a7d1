#include "level/LevelManager.h"

#include "core/GameLog.h"
#include "core/ViewMgr.h"
#include "engine/types/Type.h"

namespace vistoro {

namespace {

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
