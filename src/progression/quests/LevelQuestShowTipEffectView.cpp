#include "progression/quests/LevelQuestShowTipEffectView.h"

#include "core/EngineExtensions.h"
#include "core/ViewAttribute.h"
#include "data/GameConfig.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "progression/LevelQuestConfig.h"

namespace vistoro {

namespace {

constexpr const char* SeenKey = "IsShowView";
constexpr double ReadingTime = 1; // seconds

} // namespace

void LevelQuestShowTipEffectView::Describe(engine::Type<LevelQuestShowTipEffectView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LevelQuestView/LevelQuestShowTipEffectView"));
    type.Field("prompt", &LevelQuestShowTipEffectView::prompt);
    type.Operation("OnCloseButton", &LevelQuestShowTipEffectView::OnCloseButton);
}

void LevelQuestShowTipEffectView::OnShow(const ViewDatas& datas)
{
    ViewBase::OnShow(datas);
    const bool isFirst = engine::Preferences::GetInt(SeenKey) == 0;
    const double longer = isFirst ? double { GameConfig::GetConfig<LevelQuestConfig>()->text_delay_time } : 0;
    engine::Preferences::SetInt(SeenKey, 1);
    EngineExtensions::StartDelayed(*this, ReadingTime + longer, { this, [this] {
                                                                     isCanClose = true;
                                                                     prompt->SetActive(true);
                                                                 } });
}

void LevelQuestShowTipEffectView::OnCloseButton()
{
    if (isCanClose) {
        CloseSelf();
    }
}

} // namespace vistoro
