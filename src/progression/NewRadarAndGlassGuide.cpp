#include "progression/NewRadarAndGlassGuide.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "level/findit/FinditLevelAndUI.h"
#include "props/MagnifiersProp.h"
#include "services/Analytics.h"
#include "widgets/LevelScreen.h"
#include "widgets/TipShaderController.h"

namespace vistoro {

using engine::Ref;

namespace {

Ref<MagnifiersProp> MagnifierButton()
{
    return LevelScreen::Current()->MagnifierButton()->GetComponent<MagnifiersProp>();
}

} // namespace

void NewRadarAndGlassGuide::Describe(engine::Type<NewRadarAndGlassGuide>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/NewRadarAndGlassGuide"));
    type.Field("spotlight", &NewRadarAndGlassGuide::spotlight);
}

void NewRadarAndGlassGuide::OnShow(const ViewDatas& datas)
{
    if (datas.Get<PropType>(0) == PropType::MagnifiersProp) {
        Glass1();
    }
}

void NewRadarAndGlassGuide::Glass1()
{
    Analytics::LogEvent("hint_tutorial_1_imp");
    const Ref<MagnifiersProp> magnifier = MagnifierButton();
    magnifier->SetText(ILUtil::Translate("guide_tips1"));
    spotlight->ShowNoviceGuidanceHighLight(
        Ref<engine::Object>(&magnifier->GetObject()), { this, &NewRadarAndGlassGuide::OnGlassTapped });
}

void NewRadarAndGlassGuide::OnGlassTapped()
{
    Analytics::LogEvent("hint_tutorial_1_clk");
    MagnifierButton()->RefreshPropPanel();
    LevelManager::Instance()->ConvertActiveLevelViewBase<FinditLevelAndUI>()->MapLevel()->MagnifierFindItem();
    CloseSelf();
}

} // namespace vistoro
