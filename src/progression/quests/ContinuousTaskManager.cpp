#include "progression/quests/ContinuousTaskManager.h"

#include "core/EventMgr.h"
#include "data/FirstMap.h"
#include "data/GameConfig.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "progression/quests/ContinuousTaskViewUI.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

using engine::Ref;

void ContinuousTaskManager::Describe(engine::Type<ContinuousTaskManager>& type)
{
    type.Base<Component>();
    type.Field("continuousTaskUI", &ContinuousTaskManager::continuousTaskUI);
}

void ContinuousTaskManager::OnCreate()
{
    EventMgr::Instance().AddListener<LevelViewShowEvent>({ this, &ContinuousTaskManager::OnLevelShown });
    EventMgr::Instance().AddListener<LevelQuestOpenEvent>({ this, &ContinuousTaskManager::OnLevelSettled });
}

void ContinuousTaskManager::TryLoadLevelQuestItemUI()
{
    const auto config = GameConfig::GetConfig<ContinuousTaskRemoteConfig>();
    const bool knowsGame = FirstMap::IsPassed() || FirstMap::FindCount() >= config->function_open_find_count;
    if (continuousTaskUIInstance || !config->function_open || !config->Pays() || !knowsGame) {
        return;
    }
    const Ref<engine::Object> widget = engine::Instantiate(continuousTaskUI, Ref<engine::Object>(&GetObject()));
    continuousTaskUIInstance = widget->GetComponent<ContinuousTaskViewUI>();
    GetComponent<MoveEffect>()->AddTransform(
        engine::RectTransform::Of(widget), MoveEffect::RightSort::ContinuousTaskViewUI);
    continuousTaskUIInstance->Show(LevelManager::Instance()->currentMapID());
}

} // namespace vistoro
