#include "props/CompassManager.h"

#include "core/EventMgr.h"
#include "data/CompassConfig.h"
#include "data/FirstMap.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "props/CompassGuideUIView.h"
#include "props/CompassUIModel.h"
#include "props/OwedLesson.h"

namespace vistoro {

namespace {

OwedLesson Guide()
{
    return { "IsCompassGuideOwed", LevelPopSort::CompassGuide, engine::TypeOf<CompassGuideUIView>() };
}

} // namespace

void CompassManager::Describe(engine::Type<CompassManager>& type)
{
    type.Base<engine::Component>();
}

void CompassManager::OnCreate()
{
    EventMgr::Instance().AddListener<LevelViewShowEvent>({ this, &CompassManager::OnLevelShown });
    EventMgr::Instance().AddListener<OnFindItemEventSuccess>({ this, &CompassManager::OnFind });
}

void CompassManager::OnLevelShown(const LevelViewShowEvent&)
{
    const ELevelType level = LevelManager::Instance()->currentLevelType;
    const bool hasCompass = level == ELevelType::Find_It || level == ELevelType::Match;
    if (hasCompass && CompassUIModel::IsActiveCompass(FirstMap::FindCount())) {
        EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::CompassProp, false));
    }
}

void CompassManager::OnFind(const OnFindItemEventSuccess&)
{
    const LevelManager& level = *LevelManager::Instance();
    if (level.currentLevelType != ELevelType::Find_It) {
        return;
    }
    const bool isCounted = level.currentMapID() == FirstMap::Id(); // this find is in the record already
    const int findCount = FirstMap::FindCount() - (isCounted ? 1 : 0);
    TryShowCompassGuide(findCount);
    if (CompassUIModel::IsActiveCompass(findCount)) {
        Guide().QueueIfOwed();
        EventMgr::Instance().Raise(PropBarShowPropTypeEvent(PropType::CompassProp, true));
    }
}

/// Its moment comes once, whether the lesson is switched on or not.
void CompassManager::TryShowCompassGuide(int findCount)
{
    if (isGuideOver || engine::Preferences::GetBool(CompassUIModel::GuideKey)
        || !CompassUIModel::IsTrigerGuidePoint(findCount)) {
        return;
    }
    isGuideOver = true;
    bool isSafe = true;
    const auto config = GameConfig::GetConfig<CompassConfig>();
    if (config->is_open_compass_guide) {
        Guide().Owe();
        PlayerDataMgr& player = PlayerDataMgr::Instance();
        isSafe = player.SaveTogether([&](PlayerData&) { player.AddCompass_NotAnalytics(config->gift_compass_count); });
    }
    if (isSafe) { // else the gift is lost with the finds that brought it, and comes again with them
        engine::Preferences::SetBool(CompassUIModel::GuideKey, true);
    }
}

} // namespace vistoro
