#include "progression/quests/ContinuousTaskHelpUI.h"

#include "core/ILUtil.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "progression/quests/ContinuousTaskLogic.h"

namespace vistoro {

void ContinuousTaskHelpUI::Describe(engine::Type<ContinuousTaskHelpUI>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/NewView/ContinuousTask/ContinuousTaskHelpUI"));
    type.Field("rule", &ContinuousTaskHelpUI::rule);
    type.Field("window", &ContinuousTaskHelpUI::window);
    type.Field("ruleParts", &ContinuousTaskHelpUI::ruleParts);
    type.Field("lastPart", &ContinuousTaskHelpUI::lastPart);
}

std::string ContinuousTaskHelpUI::RuleKey()
{
    const bool hasTimeLimit = ContinuousTaskLogic::HasTimeLimit();
    if (!GameConfig::GetConfig<ContinuousTaskRemoteConfig>()->click_error) {
        return hasTimeLimit ? "quest.perfect.time" : "";
    }
    return hasTimeLimit ? "timequest2_poptutorial_5" : "timequest2_poptutorial_6";
}

void ContinuousTaskHelpUI::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    if (const std::string key = RuleKey(); !key.empty()) {
        rule->SetText(ILUtil::Translate(key));
        return;
    }
    const float spare = ruleParts.front()->GetTransform().LocalPosition().y - lastPart->LocalPosition().y;
    window->SetHeight(window->Size().y - spare);
    lastPart->SetLocalPosition(ruleParts.front()->GetTransform().LocalPosition());
    for (const engine::Ref<engine::Object>& part : ruleParts) {
        part->SetActive(false);
    }
}

} // namespace vistoro
