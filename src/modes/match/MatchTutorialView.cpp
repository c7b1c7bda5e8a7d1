#include "modes/match/MatchTutorialView.h"

#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "modes/match/MatchOptimizeRemoteConfig.h"
#include "modes/match/MatchTouch.h"

namespace vistoro {

void MatchTutorialView::Describe(engine::Type<MatchTutorialView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/MatchTutorialView"));
    type.Field("matchTouch", &MatchTutorialView::matchTouch);
    type.Field("descText1", &MatchTutorialView::descText1);
    type.Field("descText2", &MatchTutorialView::descText2);
    type.Field("buttonText", &MatchTutorialView::buttonText);
    type.Field("point1", &MatchTutorialView::point1);
    type.Field("point2", &MatchTutorialView::point2);
    type.Field("colorBlue", &MatchTutorialView::colorBlue);
    type.Field("color2", &MatchTutorialView::color2);
    type.Operation("OnButtonClick", &MatchTutorialView::OnButtonClick);
}

void MatchTutorialView::OnInitView()
{
    GameGlobalData::LocalData().SetHaveShowMatchDescriptionPageView(true);
}

void MatchTutorialView::OnShow(const ViewDatas&)
{
    const int held = GameConfig::GetConfig<MatchOptimizeRemoteConfig>()->HoldNumMatch();
    descText1->SetText(Replace(ILUtil::Translate("tutorial_matchnew_1"), "#0#", std::to_string(held)));
    descText2->SetText(ILUtil::Translate("tutorial_matchnew_2"));
    ShowPageMarks();
    EventMgr::Instance().AddListener<OnMatchPageChangeEvent>({ this, &MatchTutorialView::OnPageChange });
}

void MatchTutorialView::OnButtonClick()
{
    if (page == 0) {
        matchTouch->ShowPage(1);
        hasReadOn = true;
    } else if (!hasReadOn || !matchTouch->IsTurning()) { // else a double tap would skip the second page
        CloseSelf();
    }
}

void MatchTutorialView::OnPageChange(const OnMatchPageChangeEvent& event)
{
    page = event.page;
    hasReadOn = false;
    ShowPageMarks();
}

void MatchTutorialView::ShowPageMarks()
{
    buttonText->SetText(ILUtil::Translate(page == 0 ? "continue" : "start_btn"));
    point1->SetColor(page == 0 ? colorBlue : color2);
    point2->SetColor(page == 0 ? color2 : colorBlue);
}

} // namespace vistoro
