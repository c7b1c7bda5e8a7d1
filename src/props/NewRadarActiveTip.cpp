#include "props/NewRadarActiveTip.h"

#include "core/ViewAttribute.h"
#include "data/GuideData.h"
#include "data/NativeDataManager.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "props/NewRadarTip.h"

namespace vistoro {

void NewRadarActiveTip::Describe(engine::Type<NewRadarActiveTip>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/NewRadarActiveTip"));
    type.Field("describeText", &NewRadarActiveTip::describeText);
}

bool NewRadarActiveTip::IsReady()
{
    const auto guides = NativeDataManager::GetNativeData<GuideData>();
    return guides->GetIsRadarGuide() && guides->IsShowPopup();
}

void NewRadarActiveTip::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    describeText->SetText(NewRadarTip::FindsText("radar2.1_activation_1"));
    NativeDataManager::GetNativeData<GuideData>()->AddPopupCount();
}

} // namespace vistoro
