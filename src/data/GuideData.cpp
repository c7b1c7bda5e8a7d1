#include "data/GuideData.h"

#include "core/TimeUtil.h"
#include "data/FirstMap.h"
#include "data/GameConfig.h"
#include "data/NewRadarConfig.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"

namespace vistoro {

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
    if (isNewInit || FirstMap::Id().empty()) {
        return;
    }
    const auto config = GameConfig::GetConfig<NewRadarConfig>();
    const int found = FirstMap::FindCount();
    const bool hasPassed = FirstMap::IsPassed();
    isGlassGuide |= hasPassed || found >= config->magnifiers_guide_unlock_find_count;
    isRadarGuide |= hasPassed || found >= config->GetGuideFindCount();
    isNewInit = true;
    Save(true);
}

void GuideData::Save(bool isPromptly)
{
    // Before the stamp below, which tells the day of this count.
    if (!TimeUtil::IsToday(saveDateTime)) {
        popupCount = 0;
    }
    saveDateTime = engine::Calendar::Now();
    NativeDataBase::Save(isPromptly);
}

bool GuideData::IsGiven(bool& guide)
{
    if (!guide && FirstMap::IsPassed()) {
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
    if (!TimeUtil::IsToday(saveDateTime)) {
        Save(true);
    }
}

} // namespace vistoro
