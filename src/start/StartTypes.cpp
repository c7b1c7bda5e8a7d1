#include "start/StartTypes.h"

#include "content/TypesMapConfig.h"
#include "data/AdvancedMapRemoteConfig.h"
#include "data/BeCommonRemoteConfig.h"
#include "data/CDNConfig.h"
#include "data/CoinRemoteConfig.h"
#include "data/CompassConfig.h"
#include "data/EventsRemoteConfig.h"
#include "data/GameRateConfig.h"
#include "data/InterstitialConfig.h"
#include "data/NewRadarConfig.h"
#include "data/NoADPopupConfig.h"
#include "data/PropertyHintAnimationConfig.h"
#include "data/QualityConfig.h"
#include "data/SubscriptionShowStyleConfig.h"
#include "data/TaichConfig.h"
#include "data/ToNextMapConfig.h"
#include "data/VitalityRemoteConfig.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/types/Type.h"
#include "home/choose/ChooseLevelConfig.h"
#include "home/choose/LevelDifficultyCurveConfig.h"
#include "home/popups/ChallengePopupConfig.h"
#include "home/settings/FacebookCommunity.h"
#include "modes/findit/ComboConfig.h"
#include "modes/match/MatchOptimizeRemoteConfig.h"
#include "progression/ChestConfig.h"
#include "progression/ContinuousTaskRemoteConfig.h"
#include "progression/LevelQuestConfig.h"
#include "props/AreaTipConfig.h"
#include "props/RadarConfig.h"
#include "rating/GameRateShowStyleConfig.h"
#include "start/GameManager.h"
#include "start/SplashScene.h"
#include "start/SplashView.h"
#include "store/ADImpressionConfig.h"
#include "store/BannerLoadSettingRemoteConfig.h"
#include "store/GigBagRemoteConfig.h"
#include "store/ItemStoreConfig.h"
#include "store/SubscriptionConfig.h"

namespace vistoro {

namespace {

template <class... T> void RegisterAll()
{
    (engine::TypeRegistry::Register<T>(), ...);
}

} // namespace

void RegisterStartTypes()
{
    RegisterAll<SplashScene, GameManager, SplashView>();
}

void RegisterRemoteConfigs()
{
    RegisterAll<AreaTipConfig, ChestConfig, ChooseLevelConfig, LevelDifficultyCurveConfig, ContinuousTaskRemoteConfig,
        EventsRemoteConfig, AdvancedMapRemoteConfig, BeCommonRemoteConfig, GigBagRemoteConfig,
        MatchOptimizeRemoteConfig, NewRadarConfig, ToNextMapConfig, VitalityRemoteConfig, WhereIsRemoteConfig,
        ItemStoreConfig, SubscriptionConfig, CoinRemoteConfig, ADImpressionConfig, BannerLoadSettingRemoteConfig,
        CDNConfig, ChallengePopupConfig, ComboConfig, FacebookCommunity, GameRateConfig, GameRateShowStyleConfig,
        InterstitialConfig, LevelQuestConfig, NoADPopupConfig, PropertyHintAnimationConfig, QualityConfig, RadarConfig,
        SubscriptionShowStyleConfig, TaichConfig, TypesMapConfig, CompassConfig>();
}

} // namespace vistoro
