#include "level_screens/LevelScreenTypes.h"

#include "engine/types/Type.h"
#include "level_screens/LevelEndBackView.h"
#include "level_screens/LevelPauseView.h"
#include "level_screens/challenge/ChallengeDescriptionView.h"
#include "level_screens/challenge/ChallengeFailView.h"
#include "level_screens/challenge/ChallengeGameExitView.h"
#include "level_screens/challenge/ChallengeLevelView.h"
#include "level_screens/challenge/ChallengeSucceedView.h"
#include "level_screens/coin/CoinCompletedView.h"
#include "level_screens/coin/CoinGameExitView.h"
#include "level_screens/coin/CoinLevelTip.h"
#include "level_screens/coin/CoinLevelView.h"
#include "level_screens/coin/CoinRuleView.h"
#include "level_screens/coin/CoinTimeOutView.h"
#include "level_screens/coin/CountDownView.h"
#include "level_screens/download/DownLoadingAssetsTipView.h"
#include "level_screens/events/EventsLevelEndView.h"
#include "level_screens/events/Level_EventsVIew.h"
#include "level_screens/events/ProgressPoints.h"
#include "level_screens/findit/AreaMiniMapItem.h"
#include "level_screens/findit/ComboViewUI.h"
#include "level_screens/findit/LevelView.h"
#include "level_screens/findit/NewAreaUnlockView.h"
#include "level_screens/match/CollectItem.h"
#include "level_screens/match/Level_MatchView.h"
#include "level_screens/timed/LevelClock.h"
#include "level_screens/whereis/AreaProgress.h"
#include "level_screens/whereis/ItemComplete.h"
#include "level_screens/whereis/WhereIsDescriptionView.h"
#include "level_screens/whereis/WhereIsLevelView.h"
#include "level_screens/whereis/WhereIsSucceedView.h"
#include "level_screens/whereis/WhereIsTipView.h"
#include "level_screens/widgets/ClickedSuccess.h"
#include "level_screens/widgets/ClickedSuccessLabel.h"
#include "level_screens/widgets/CollectShowBigImageTip.h"
#include "level_screens/widgets/CollectTip.h"
#include "level_screens/widgets/EventsProgressCircle.h"
#include "level_screens/widgets/LevelBanner.h"
#include "level_screens/widgets/MatchSelectPoint.h"
#include "level_screens/widgets/RewardControl.h"
#include "level_screens/widgets/TreasureItemsBarUI.h"

namespace vistoro {

void RegisterLevelScreenTypes()
{
    using engine::TypeRegistry;
    TypeRegistry::Register<LevelBanner>();
    TypeRegistry::Register<ClickedSuccess>();
    TypeRegistry::Register<ClickedSuccessLabel>();
    TypeRegistry::Register<CollectTip>();
    TypeRegistry::Register<CollectShowBigImageTip>();
    TypeRegistry::Register<RewardControl>();
    TypeRegistry::Register<TreasureItemsUI>();
    TypeRegistry::Register<TreasureItemsBarUI>();
    TypeRegistry::Register<CollectItem>();
    TypeRegistry::Register<MatchSelectOnePoint>();
    TypeRegistry::Register<MatchSelectPoint>();
    TypeRegistry::Register<EventsProgressCircle>();
    TypeRegistry::Register<ComboViewUI>();
    TypeRegistry::Register<AreaMiniMapItem>();
    TypeRegistry::Register<AreaMapPanel>();

    TypeRegistry::Register<LevelClock>();

    TypeRegistry::Register<DownLoadingAssetsTipView>();
    TypeRegistry::Register<LevelPauseView>();
    TypeRegistry::Register<LevelEndBackView>();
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
    TypeRegistry::Register<WhereIsTipView>();

    TypeRegistry::Register<Level_EventsVIew>();
    TypeRegistry::Register<ProgressPoints>();
    TypeRegistry::Register<EventsLevelEndView>();

    TypeRegistry::Register<CoinLevelView>();
    TypeRegistry::Register<CoinLevelTip>();
    TypeRegistry::Register<CountDownView>();
    TypeRegistry::Register<CoinTimeOutView>();
    TypeRegistry::Register<CoinGameExitView>();
    TypeRegistry::Register<CoinCompletedView>();
    TypeRegistry::Register<CoinRuleView>();
}

} // namespace vistoro
