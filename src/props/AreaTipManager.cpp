#include "props/AreaTipManager.h"

#include "core/EventMgr.h"
#include "data/FirstMap.h"
#include "data/GameConfig.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "props/AreaTipConfig.h"
#include "props/AreaTipsGuideUIView.h"
#include "props/OwedLesson.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* EnableKey = "area_tip_enable";
constexpr const char* ChosenKey = "area_tip_is_write_by_player";
constexpr const char* GuideKey = "m_isOpenedAreaTipGuide";

OwedLesson Guide()
{
    return { "IsAreaTipGuideOwed", LevelPopSort::AreaTipsGuide, engine::TypeOf<AreaTipsGuideUIView>() };
}

} // namespace

void AreaTipManager::Describe(engine::Type<AreaTipManager>& type)
{
    type.Base<engine::Component>();
}

bool AreaTipManager::GetAreaTipEnable()
{
    return Preferences::GetBool(ChosenKey) ? Preferences::GetBool(EnableKey, true)
                                           : GameConfig::GetConfig<AreaTipConfig>()->is_open_area_tip;
}

void AreaTipManager::SetSettingAreaTipEnable(bool enable)
{
    Preferences::SetBool(ChosenKey, true);
    Preferences::SetBool(EnableKey, enable);
}

void AreaTipManager::OnCreate()
{
    EventMgr::Instance().AddListener<OnFindItemEventSuccess>({ this, &AreaTipManager::TryShowAreaTipsGuide });
}

/// Its moment comes once, whether the lesson is switched on or not.
void AreaTipManager::TryShowAreaTipsGuide(const OnFindItemEventSuccess&)
{
    LevelManager& level = *LevelManager::Instance();
    const auto config = GameConfig::GetConfig<AreaTipConfig>();
    const bool isInFirstMap = level.currentLevelType == ELevelType::Find_It && level.currentMapID() == FirstMap::Id();
    if (!isInFirstMap || FirstMap::IsPassed() || !GetAreaTipEnable()) {
        return;
    }
    const bool isDue = FirstMap::FindCount() == config->area_tip_guide_unlock_find_count;
    if (isDue && !Preferences::GetBool(GuideKey)) {
        Preferences::SetBool(GuideKey, true);
        if (config->is_open_area_tip_guide) {
            Guide().Owe();
        }
    }
    Guide().QueueIfOwed();
}

void AreaTipManager::ShowAreaTipsGuide()
{
    Guide().Owe();
    Guide().QueueIfOwed();
}

} // namespace vistoro
