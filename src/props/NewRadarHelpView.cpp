#include "props/NewRadarHelpView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"

namespace vistoro {

void NewRadarHelpView::Describe(engine::Type<NewRadarHelpView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewRadar/NewRadarHelpView"));
    type.Field("steps", &NewRadarHelpView::steps);
    type.Field("waitTime", &NewRadarHelpView::waitTime);
}

void NewRadarHelpView::OnShow(const ViewDatas&)
{
    const engine::Sequence reveal;
    for (const auto& step : steps) {
        step->GetTransform().SetLocalScale({ 0, 0, 1 });
        reveal.Then(engine::ScaleTo(step, 1, waitTime));
    }
}

} // namespace vistoro
