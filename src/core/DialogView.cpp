#include "core/DialogView.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "core/ViewMgr.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"

namespace vistoro {

void DialogView::Describe(engine::Type<DialogView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/DialogView", true));
    type.Field("txtTitle", &DialogView::txtTitle);
    type.Field("txtContent", &DialogView::txtContent);
    type.Field("btnYes", &DialogView::btnYes);
    type.Field("btnNo", &DialogView::btnNo);
}

void DialogView::OnInitView()
{
    btnNo->onClick.Add({ this, &DialogView::OnNoBtnClick });
    btnYes->onClick.Add({ this, &DialogView::OnYesBtnClick });
}

void DialogView::OnShow(const ViewDatas& datas)
{
    EventMgr::Instance().AddListener<EventChangeLanguage>({ this, &DialogView::OnChangeLanguage });
    titleILKey = datas.Get<std::string>(0);
    contentILKey = datas.Get<std::string>(1);
    actionYes = datas.Get<engine::Action>(2);
    actionNo = datas.Get<engine::Action>(3);
    RefreshTexts();
}

void DialogView::OnYesBtnClick()
{
    actionYes();
    CloseSelf();
}

void DialogView::OnNoBtnClick()
{
    actionNo();
    CloseSelf();
}

void DialogView::RefreshTexts()
{
    txtTitle->SetText(ILUtil::Translate(titleILKey));
    txtContent->SetText(ILUtil::Translate(contentILKey));
}

void DialogUtil::ShowDialog(
    const std::string& titleILKey, const std::string& contentILKey, engine::Action actionYes, engine::Action actionNo)
{
    ViewMgr::Instance()->ShowView<DialogView>(
        { .data = ViewDatas::Of(titleILKey, contentILKey, std::move(actionYes), std::move(actionNo)) });
}

} // namespace vistoro
