#include "modes/ModeTypes.h"

#include "engine/types/Type.h"
#include "modes/DownLoadingAssetsTipView.h"
#include "modes/challenge/ChallengeDescriptionView.h"
#include "modes/challenge/ChallengeFailView.h"
#include "modes/challenge/ChallengeGameExitView.h"
#include "modes/challenge/ChallengeLevelView.h"
#include "modes/challenge/ChallengeSucceedView.h"
#include "modes/coin/CoinCompletedView.h"
#include "modes/coin/CoinGameExitView.h"
#include "modes/coin/CoinLevelTip.h"
#include "modes/coin/CoinLevelView.h"
#include "modes/coin/CoinRuleView.h"
#include "modes/coin/CoinTimeOutView.h"
#include "modes/coin/CountDownView.h"
#include "modes/events/EventsBox.h"
#include "modes/events/EventsLevelEndView.h"
#include "modes/events/EventsTipView.h"
#include "modes/events/LevelExitView.h"
#include "modes/events/Level_EventsVIew.h"
#include "modes/events/ProgressPoints.h"
#include "modes/findit/AreaMiniMapItem.h"
#include "modes/findit/ComboViewUI.h"
#include "modes/findit/LevelView.h"
#include "modes/findit/NewAreaUnlockView.h"
#include "modes/findit/NewRadarAndGlassGuide.h"
#include "modes/findit/NewUserGuideView.h"
#include "modes/match/CollectItem.h"
#include "modes/match/Level_MatchView.h"
#include "modes/match/MatchTouch.h"
#include "modes/match/MatchTutorialView.h"
#include "modes/whereis/AreaProgress.h"
#include "modes/whereis/ItemComplete.h"
#include "modes/whereis/WhereIsDescriptionView.h"
#include "modes/whereis/WhereIsGameExitView.h"
#include "modes/whereis/WhereIsLevelView.h"
#include "modes/whereis/WhereIsSucceedView.h"
#include "modes/whereis/WhereIsTipView.h"

namespace vistoro {

void RegisterModeTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<CollectItem>();
    TypeRegistry::Register<ComboViewUI>();
    TypeRegistry::Register<AreaMiniMapItem>();
    TypeRegistry::Register<AreaMapPanel>();

    TypeRegistry::Register<DownLoadingAssetsTipView>();
    TypeRegistry::Register<LevelView>();
    TypeRegistry::Register<Level_MatchView>();
    TypeRegistry::Register<NewAreaUnlockView>();

    TypeRegistry::Register<ChallengeLevelView>();
    TypeRegistry::Register<ChallengeDescriptionView>();
    TypeRegistry::Register<ChallengeFailView>();
    TypeRegistry::Register<ChallengeGameExitView>();
    TypeRegistry::Register<ChallengeSucceedView>();

    TypeRegistry::Register<WhereIsLevelView>();
    TypeRegistry::Register<AreaProgress>();
    TypeRegistry::Register<ItemComplete>();
    TypeRegistry::Register<WhereIsDescriptionView>();
    TypeRegistry::Register<WhereIsSucceedView>();
    TypeRegistry::Register<WhereIsGameExitView>();
    TypeRegistry::Register<WhereIsTipView>();

    TypeRegistry::Register<Level_EventsVIew>();
    TypeRegistry::Register<ProgressPoints>();
    TypeRegistry::Register<EventsBox>();
    TypeRegistry::Register<EventsLevelEndView>();
    TypeRegistry::Register<LevelExitView>();

    TypeRegistry::Register<CoinLevelView>();
    TypeRegistry::Register<CoinLevelTip>();
    TypeRegistry::Register<CountDownView>();
    TypeRegistry::Register<CoinTimeOutView>();
    TypeRegistry::Register<CoinGameExitView>();
    TypeRegistry::Register<CoinCompletedView>();
    TypeRegistry::Register<CoinRuleView>();

    TypeRegistry::Register<EventsTipView>();
    TypeRegistry::Register<MatchTouch>();
    TypeRegistry::Register<MatchTutorialView>();
    TypeRegistry::Register<NewRadarAndGlassGuide>();
    TypeRegistry::Register<NewUserGuideView>();
}

} // namespace vistoro
