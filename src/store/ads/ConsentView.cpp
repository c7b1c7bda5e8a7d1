#include "store/ads/ConsentView.h"

#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"
#include "sdk/TalvoSettings.h"
#include "sdk/TalvoWebview.h"
#include "sdk/outside/LocalConsentAgent.h"

namespace vistoro {

void ConsentView::Describe(engine::Type<ConsentView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ConsentView"));
    type.Field("allow", &ConsentView::allow);
    type.Field("refuse", &ConsentView::refuse);
    type.Field("privacy", &ConsentView::privacy);
}

void ConsentView::AskWhenWanted()
{
    // At once: a level that opens while it loads would drop the question, and without an answer there are no ads.
    Talvo::LocalConsentAgent::Instance().SetDialog(
        [] { ViewMgr::Instance()->ShowView<ConsentView>({ .isSync = true }); });
}

void ConsentView::OnInitView()
{
    allow->onClick.Add({ this, [this] { Answer(true); } });
    refuse->onClick.Add({ this, [this] { Answer(false); } });
    privacy->onClick.Add([] { Talvo::TalvoWebview::OpenPage(Talvo::TalvoSettings::Instance().PriacyUrl); });
}

void ConsentView::Answer(bool isAllowed)
{
    CloseSelf();
    Talvo::LocalConsentAgent::Instance().Answer(isAllowed);
}

} // namespace vistoro
