#include "modes/findit/NewRadarAndGlassGuide.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "modes/findit/FinditLevelAndUI.h"
#include "props/MagnifiersProp.h"
#include "props/NewRadarTip.h"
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
    type.Field("tipText", &NewRadarAndGlassGuide::tipText);
}

void NewRadarAndGlassGuide::OnShow(const ViewDatas& datas)
{
    if (datas.Get<PropType>(0) == PropType::MagnifiersProp) {
        Glass1();
    } else {
        Radar(datas.Get<bool>(1));
    }
}

void NewRadarAndGlassGuide::Glass1()
{
    Analytics::HintTutorial1Imp();
    const Ref<MagnifiersProp> magnifier = MagnifierButton();
    magnifier->SetText(ILUtil::Translate("guide_tips1"));
    spotlight->ShowNoviceGuidanceHighLight(
        Ref<engine::Object>(&magnifier->GetObject()), { this, &NewRadarAndGlassGuide::OnGlassTapped });
}

void NewRadarAndGlassGuide::OnGlassTapped()
{
    Analytics::HintTutorial1Clk();
    MagnifierButton()->RefreshPropPanel();
    LevelManager::Instance()->ConvertActiveLevelViewBase<FinditLevelAndUI>()->MapLevel()->MagnifierFindItem();
    const auto guides = NativeDataManager::GetNativeData<GuideData>();
    guides->isGlassGuide = true;
    guides->Save(true);
    CloseSelf();
}

void NewRadarAndGlassGuide::Radar(bool isSecond)
{
    const Ref<engine::Object> radar = LevelScreen::Current()->RadarButton();
    if (!radar) {
        CloseSelf();
        return;
    }
    tipText->SetKey(isSecond ? "guide_tips4" : "radar2.1_teaching_bubble");
    spotlight->ShowNoviceGuidanceHighLight(radar, { this, [this, isSecond] { OnRadarTapped(isSecond); } });
}

void NewRadarAndGlassGuide::OnRadarTapped(bool isSecond)
{
    if (isSecond) {
        CloseSelf();
        return;
    }
    // It stays dark until the page is there.
    ViewMgr::Instance()->ShowView<NewRadarTip>({ .data = ViewDatas::Of(NewRadarTip::Mode::Guide),
        .opened = { this, [this](const Ref<NewRadarTip>&) { CloseSelf(); } },
        .failed = { this, &NewRadarAndGlassGuide::CloseSelf } });
}

} // namespace vistoro
