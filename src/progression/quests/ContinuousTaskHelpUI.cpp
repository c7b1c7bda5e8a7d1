#include "progression/quests/ContinuousTaskHelpUI.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "progression/quests/ContinuousTaskLogic.h"

namespace vistoro {

void ContinuousTaskHelpUI::Describe(engine::Type<ContinuousTaskHelpUI>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewView/ContinuousTask/ContinuousTaskHelpUI"));
    type.Field("rule", &ContinuousTaskHelpUI::rule);
}

const char* ContinuousTaskHelpUI::RuleKey()
{
    return ContinuousTaskLogic::HasTimeLimit() ? "timequest2_poptutorial_5" : "timequest2_poptutorial_6";
}

void ContinuousTaskHelpUI::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    rule->SetText(ILUtil::Translate(RuleKey()));
}

} // namespace vistoro
