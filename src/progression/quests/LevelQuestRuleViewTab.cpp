#include "progression/quests/LevelQuestRuleViewTab.h"

#include "core/EngineExtensions.h"
#include "data/GameConfig.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "progression/LevelQuestConfig.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

void LevelQuestRuleViewTab::Describe(engine::Type<LevelQuestRuleViewTab>& type)
{
    type.Base<Component>();
    type.Field("text", &LevelQuestRuleViewTab::text);
    type.Field("highlight", &LevelQuestRuleViewTab::highlight);
}

void LevelQuestRuleViewTab::Show(int coins, bool isSelect)
{
    text->SetText(engine::Format("x{}", coins));
    highlight->SetActive(isSelect);
}

void LevelQuestRewards::Describe(engine::Type<LevelQuestRewards>& type)
{
    type.Base<Component>();
    type.Field("levelQuestRuleViewTabOriginal", &LevelQuestRewards::levelQuestRuleViewTabOriginal);
}

void LevelQuestRewards::Show(int questLevel)
{
    const auto config = GameConfig::GetConfig<LevelQuestConfig>();
    const Ref<Object> row = levelQuestRuleViewTabOriginal->Parent();
    for (int level = 0; level <= config->GetMaxQuestLevel(); ++level) {
        const Ref<Object> tab = engine::Clone(levelQuestRuleViewTabOriginal, row);
        tab->SetActive(true);
        tab->GetComponent<LevelQuestRuleViewTab>()->Show(
            config->GetQuestLevelData(level).quest_award_coin, level == questLevel);
    }
    levelQuestRuleViewTabOriginal->SetActive(false);
    EngineExtensions::FitRow(row);
}

} // namespace vistoro
