#include "progression/ProgressionTypes.h"

#include "engine/types/Type.h"
#include "progression/EnergySystem.h"
#include "progression/ItemGuideView.h"
#include "progression/cards/CollectionCard.h"
#include "progression/cards/CollectionSchedule.h"
#include "progression/cards/WhereIsCollectionView.h"
#include "progression/cards/WonCard.h"
#include "progression/chest/ChestRewardView.h"
#include "progression/chest/LevelChestWidget.h"
#include "progression/chest/TreasureChestProgressItem.h"
#include "progression/chest/TreasureChestProgressView.h"
#include "progression/quests/ContinuousTaskCompleteEffectViewUI.h"
#include "progression/quests/ContinuousTaskGuide.h"
#include "progression/quests/ContinuousTaskHelpUI.h"
#include "progression/quests/ContinuousTaskManager.h"
#include "progression/quests/ContinuousTaskViewUI.h"
#include "progression/quests/ContinuousTaskViewUIPointImage.h"
#include "progression/quests/LevelQuestManager.h"
#include "progression/quests/LevelQuestRuleView.h"
#include "progression/quests/LevelQuestRuleViewTab.h"
#include "progression/quests/LevelQuestShowTipEffectView.h"
#include "progression/quests/LevelQuestTipView.h"
#include "progression/quests/LevelQuestUI.h"
#include "progression/vitality/VitalityCountItem.h"
#include "progression/vitality/VitalityDataView.h"
#include "progression/vitality/VitalityFilmButton.h"
#include "progression/vitality/VitalityGetTipView.h"
#include "progression/vitality/VitalityInsufficientView.h"
#include "progression/vitality/VitalityTipViews.h"

namespace vistoro {

void RegisterProgressionTypes()
{
    engine::TypeRegistry::Register<EnergySystem>();
    engine::TypeRegistry::Register<ItemGuideView>();

    engine::TypeRegistry::Register<CollectionCard>();
    engine::TypeRegistry::Register<SeasonCard>();
    engine::TypeRegistry::Register<WonCard>();
    engine::TypeRegistry::Register<CollectionSchedule>();
    engine::TypeRegistry::Register<WhereIsCollectionView>();

    engine::TypeRegistry::Register<ContinuousTaskCompleteEffectViewUI>();
    engine::TypeRegistry::Register<ContinuousTaskGuide>();
    engine::TypeRegistry::Register<ContinuousTaskHelpUI>();
    engine::TypeRegistry::Register<ContinuousTaskManager>();
    engine::TypeRegistry::Register<ContinuousTaskViewUI>();
    engine::TypeRegistry::Register<ContinuousTaskViewUIPointImage>();
    engine::TypeRegistry::Register<LevelQuestManager>();
    engine::TypeRegistry::Register<LevelQuestQuitTipView>();
    engine::TypeRegistry::Register<LevelQuestRewards>();
    engine::TypeRegistry::Register<LevelQuestRuleView>();
    engine::TypeRegistry::Register<LevelQuestRuleViewTab>();
    engine::TypeRegistry::Register<LevelQuestShowTipEffectView>();
    engine::TypeRegistry::Register<LevelQuestTipView>();
    engine::TypeRegistry::Register<LevelQuestUI>();

    engine::TypeRegistry::Register<ChestNoBgView>();
    engine::TypeRegistry::Register<ChestProgressStartItem>();
    engine::TypeRegistry::Register<ChestView>();
    engine::TypeRegistry::Register<LevelChestWidget>();
    engine::TypeRegistry::Register<TreasureChestProgressItem>();
    engine::TypeRegistry::Register<TreasureChestProgressView>();

    engine::TypeRegistry::Register<VitalityCountItem>();
    engine::TypeRegistry::Register<VitalityDataView>();
    engine::TypeRegistry::Register<VitalityFilmButton>();
    engine::TypeRegistry::Register<VitalityGetTipView>();
    engine::TypeRegistry::Register<VitalityGradeTipView>();
    engine::TypeRegistry::Register<VitalityInfoTipView>();
    engine::TypeRegistry::Register<VitalityInsufficientView>();
    engine::TypeRegistry::Register<VitalityTipView>();
}

} // namespace vistoro
