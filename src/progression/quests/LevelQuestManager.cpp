#include "progression/quests/LevelQuestManager.h"

#include "core/EventMgr.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "level/LevelAndUIBase.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/ResumableMapLevel.h"
#include "progression/LevelQuestConfig.h"
#include "progression/quests/LevelQuestUI.h"
#include "widgets/MoveEffect.h"

namespace vistoro {

using engine::Ref;

namespace {

/// From 1; 0 for a map that the home screen doesn't list.
int PlaceInFreeList(const std::string& map)
{
    return GameGlobalData::Instance().GetViewIndex(EMainType::Free, map) + 1;
}

bool HasTimeQuest(const ResumableMapLevel& level)
{
    const auto config = GameConfig::GetConfig<LevelQuestConfig>();
    const bool isFarEnough =
        level.EMainType() != EMainType::Free || PlaceInFreeList(level.MapID()) >= config->function_open_level_num_start;
    const bool isNew = PlayerDataMgr::Instance().playerData->GetMapPassCount(level.LevelType(), level.MapID()) == 0;
    const bool isWarm = level.GameType() != GameType::FindIt || level.TreasureFindCount() >= config->find_count;
    return config->function_open && isFarEnough && (isNew || config->is_repetition) && isWarm;
}

} // namespace

void LevelQuestManager::Describe(engine::Type<LevelQuestManager>& type)
{
    type.Base<Component>();
    type.Field("levelQuestUI", &LevelQuestManager::levelQuestUI);
}

void LevelQuestManager::OnCreate()
{
    EventMgr::Instance().AddListener<LevelViewShowEvent>({ this, &LevelQuestManager::OnLevelShown });
    EventMgr::Instance().AddListener<LevelQuestOpenEvent>({ this, &LevelQuestManager::OnLevelSettled });
}

void LevelQuestManager::TryLoadLevelQuestItemUI()
{
    const auto shell = LevelManager::Instance()->ActiveLevelViewBase();
    const Ref<ResumableMapLevel> level = shell ? dynamic_cast<ResumableMapLevel*>(shell->MapLevelBase()) : nullptr;
    if (loadLevelQuestUI || !level || level->IsPassed() || level->KindsInReach().empty() || !HasTimeQuest(*level)) {
        return;
    }
    const Ref<engine::Object> widget = engine::Instantiate(levelQuestUI, Ref<engine::Object>(&GetObject()));
    loadLevelQuestUI = widget->GetComponent<LevelQuestUI>();
    GetComponent<MoveEffect>()->AddTransform(
        engine::RectTransform::Of(widget), MoveEffect::RightSort::loadLevelQuestUI);
    loadLevelQuestUI->Init(level);
}

} // namespace vistoro
