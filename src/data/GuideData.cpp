#include "data/GuideData.h"

#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/MapMainLevelData.h"
#include "data/NewRadarConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

namespace {

/// Empty before the level lists are there.
std::string FirstMap()
{
    const auto maps = AllConfigManager::NormalConfige();
    return maps == nullptr || maps->new_level_datas.empty() ? std::string() : maps->new_level_datas.front().map_id;
}

bool HasPassedFirstMap()
{
    const std::string map = FirstMap();
    return !map.empty() && PlayerDataMgr::Instance().playerData->GetMapPassCount(ELevelType::Find_It, map) > 0;
}

} // namespace

void GuideData::Describe(engine::Type<GuideData>& type)
{
    type.Field("isNewInit", &GuideData::isNewInit);
    type.Field("isGlassGuide", &GuideData::isGlassGuide);
    type.Field("isRadarGuide", &GuideData::isRadarGuide);
    type.Field("guideRadar2", &GuideData::guideRadar2);
    type.Field("isShowRadarTip", &GuideData::isShowRadarTip);
    type.Field("popupCount", &GuideData::popupCount);
    type.Field("saveDateTime", &GuideData::saveDateTime);
}

void GuideData::Init()
{
    const std::string map = FirstMap();
    if (isNewInit || map.empty()) {
        return;
    }
    const auto config = GameConfig::GetConfig<NewRadarConfig>();
    const int found = MapMainLevelData::Of(map)->FindAllCount();
    const bool hasPassed = HasPassedFirstMap();
    isGlassGuide |= hasPassed || found >= config->magnifiers_guide_unlock_find_count;
    isRadarGuide |= hasPassed || found >= config->GetGuideFindCount();
    isNewInit = true;
    Save(true);
}

void GuideData::Save(bool isPromptly)
{
    // The day ends before its stamp is lost.
    if (saveDateTime.DayOfYear() != engine::Calendar::Now().DayOfYear()) {
        popupCount = 0;
    }
    saveDateTime = engine::Calendar::Now();
    NativeDataBase::Save(isPromptly);
}

bool GuideData::IsGiven(bool& guide)
{
    if (!guide && HasPassedFirstMap()) {
        guide = true;
        Save(true);
    }
    return guide;
}

bool GuideData::IsShowPopup()
{
    RefreshPopupCount();
    return popupCount < GameConfig::GetConfig<NewRadarConfig>()->popup_count;
}

void GuideData::AddPopupCount()
{
    RefreshPopupCount();
    ++popupCount;
    Save(true);
}

void GuideData::RefreshPopupCount()
{
    if (saveDateTime.DayOfYear() != engine::Calendar::Now().DayOfYear()) {
        Save(true);
    }
}

} // namespace vistoro
