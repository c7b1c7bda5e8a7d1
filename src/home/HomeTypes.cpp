#include "home/HomeTypes.h"

#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/RestoreProgressManager.h"
#include "home/RestoreProgressView.h"
#include "home/StoreFragmentView.h"
#include "home/challenges/ChallengeFragmentView.h"
#include "home/challenges/ChallengeLevel.h"
#include "home/challenges/ChallengeLevelsView.h"
#include "home/challenges/ChallengeTypeItem.h"
#include "home/challenges/EnergyLabel.h"
#include "home/choose/ChooseLevelGuide.h"
#include "home/choose/ChooseLevelView.h"
#include "home/events/EventFragmentView.h"
#include "home/events/EventsItem.h"
#include "home/events/WhereIsItemView.h"
#include "home/favorites/FavoritesBtn.h"
#include "home/favorites/FavoritesFolderBigImageUIView.h"
#include "home/favorites/FavoritesFolderMainUIView.h"
#include "home/favorites/FavoritesItem.h"
#include "home/favorites/PurchaseCollectionResultTip.h"
#include "home/favorites/TouchScaleController.h"
#include "home/finished/CollectPicturesView.h"
#include "home/finished/FinishedPicture.h"
#include "home/finished/NewPictureView.h"
#include "home/finished/PassLevelFlyEffectView.h"
#include "home/finished/PassLevelRewardView.h"
#include "home/maps/AdvancedFragmentView.h"
#include "home/maps/LevelGalleryViewFragmentChild.h"
#include "home/maps/LevelItem.h"
#include "home/maps/LevelRowView.h"
#include "home/maps/MainFragmentView.h"
#include "home/maps/MainHalfPageView.h"
#include "home/maps/MapListView.h"
#include "home/maps/ScrollerTopBottomButton.h"
#include "home/notices/ForeshowtMapView.h"
#include "home/notices/NewMapView.h"
#include "home/popups/ChallengePopup.h"
#include "home/popups/NewEventsPopupWindows.h"
#include "home/premium/AdvancedMapPurchaseView.h"
#include "home/premium/AdvancedMapUnlockView.h"
#include "home/settings/LikeVistoroPopupView.h"
#include "home/settings/SettingView.h"

namespace vistoro {

void RegisterHomeTypes()
{
    engine::TypeRegistry::Register<BackgroundView>();
    engine::TypeRegistry::Register<StoreFragmentView>();
    engine::TypeRegistry::Register<MainFragmentView>();
    engine::TypeRegistry::Register<LevelGalleryViewFragmentChild>();
    engine::TypeRegistry::Register<AdvancedFragmentView>();
    engine::TypeRegistry::Register<MapListView>();
    engine::TypeRegistry::Register<ScrollRectEvent>();
    engine::TypeRegistry::Register<ScrollerTopBottomButton>();
    engine::TypeRegistry::Register<LevelRowView>();
    engine::TypeRegistry::Register<LevelItem>();
    engine::TypeRegistry::Register<MainHalfPageView>();
    engine::TypeRegistry::Register<AdvancedMapPurchaseView>();
    engine::TypeRegistry::Register<AdvancedMapUnlockView>();
    engine::TypeRegistry::Register<ChooseLevelView>();
    engine::TypeRegistry::Register<ChooseTheMapView>();
    engine::TypeRegistry::Register<ChooseLevelGuide>();
    engine::TypeRegistry::Register<SettingView>();
    engine::TypeRegistry::Register<LikeVistoroPopupView>();
    engine::TypeRegistry::Register<LikeVistoroAwardView>();
    engine::TypeRegistry::Register<RestoreProgressView>();
    engine::TypeRegistry::Register<RestoreProgressManager>();

    engine::TypeRegistry::Register<ChallengeFragmentView>();
    engine::TypeRegistry::Register<ChallengeTypeItem>();
    engine::TypeRegistry::Register<ChallengeLevel>();
    engine::TypeRegistry::Register<ChallengeRow>();
    engine::TypeRegistry::Register<ChallengeLevelsView>();
    engine::TypeRegistry::Register<EnergyLabel>();

    engine::TypeRegistry::Register<EventFragmentView>();
    engine::TypeRegistry::Register<EventsItem>();
    engine::TypeRegistry::Register<WhereIsItemView>();

    engine::TypeRegistry::Register<FinishedPicture>();
    engine::TypeRegistry::Register<NewPictureView>();
    engine::TypeRegistry::Register<PassLevelRewardView>();
    engine::TypeRegistry::Register<CollectPicturesView>();
    engine::TypeRegistry::Register<PassLevelFlyEffectView>();

    engine::TypeRegistry::Register<NewEventsPopupWindows>();
    engine::TypeRegistry::Register<ChallengePopup>();
    engine::TypeRegistry::Register<ChallengeTypePopItem>();
    engine::TypeRegistry::Register<NewMapView>();
    engine::TypeRegistry::Register<ForeshowtMapView>();

    engine::TypeRegistry::Register<FavoritesBtn>();
    engine::TypeRegistry::Register<FavoritesItem>();
    engine::TypeRegistry::Register<FavoritesRow>();
    engine::TypeRegistry::Register<FavoritesFolderMainUIView>();
    engine::TypeRegistry::Register<FavoritesFolderBigImageUIView>();
    engine::TypeRegistry::Register<TouchScaleController>();
    engine::TypeRegistry::Register<PurchaseCollectionResultTip>();
}

} // namespace vistoro
