#include "props/NewRadarExitTip.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void NewRadarExitTip::Describe(engine::Type<NewRadarExitTip>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/NewRadarExitTip"));
    type.Operation("OnExitButtonClick", &NewRadarExitTip::OnExitButtonClick);
}

void NewRadarExitTip::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    leave = datas.Get<engine::Action>(0);
}

void NewRadarExitTip::OnExitButtonClick()
{
    CloseSelf();
    leave();
}

} // namespace vistoro
