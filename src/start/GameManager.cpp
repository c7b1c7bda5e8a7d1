#include "start/GameManager.h"

#include "content/GameAssetMgr.h"
#include "content/ResourceSubstitutionManager.h"
#include "core/CoreEvents.h"
#include "core/CoroutineTools.h"
#include "core/EventMgr.h"
#include "core/GameForegroundCheck.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/Loom.h"
#include "core/NetworkUtil.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameGlobalData.h"
#include "data/GameQuality.h"
#include "data/PlayerDataMgr.h"
#include "data/SROptions.h"
#include "engine/app/Clock.h"
#include "engine/console/OptionsConsole.h"
#include "engine/device/PhoneServices.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/scene/Template.h"
#include "engine/storage/Files.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "home/HomeEvents.h"
#include "home/choose/ChooseLevelModel.h"
#include "home/maps/MapListView.h"
#include "level/LevelManager.h"
#include "level/LoadingView.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "progression/cards/CollectionSchedule.h"
#include "sdk/DeviceUtil.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"
#include "services/TalvoSDKService.h"
#include "start/PlayerProperties.h"
#include "store/GigBagManager.h"
#include "store/IAPManager.h"
#include "store/TestStoreView.h"
#include "widgets/BalloonEffect.h"
#include "widgets/LevelScreen.h"

namespace vistoro {

using engine::Log;
using engine::Ref;

namespace {

/// A manager that fails to start must not keep the others from starting.
template <class Step> void Attempt(Step step)
{
    try {
        step();
    } catch (...) {
        GameLog::LogError(std::current_exception());
    }
}

} // namespace

void GameManager::Describe(engine::Type<GameManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("mainCamera", &GameManager::mainCamera);
    type.Field("balloonEffect", &GameManager::balloonEffect);
    type.Field("challengeTypeItemDatas", &GameManager::challengeTypeItemDatas);
}

void GameManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    if (!Exists()) { // a second one
        return;
    }
    GetObject().KeepAlive();
    mainCamera->GetObject().KeepAlive();
    // Other threads may ask for these two at any time, but only this one can make them.
    CoroutineTools::TouchInstance();
    Loom::Current();
    BalloonEffect::SetTemplate(balloonEffect);
    ChallengeTypeItemData::SetAll(challengeTypeItemDatas);

    StartManagers();
    GameLaunchBeforeFirebase();
    EventMgr::Instance().AddListener<OnMainUIOnShowEvent>({ this, &GameManager::OnHomeShown });
    EventMgr::Instance().AddListener<ViewChange>({ this, &GameManager::OnViewChange });
}

/// A level has taken the room of the pictures at home. Whatever comes up in front of it may lead there at the next tap;
/// only the first lesson, with which the game begins, does not.
void GameManager::OnViewChange(const ViewChange& event)
{
    const bool hasLoaded = LevelManager::LoadType() > LevelManager::ELoadType::Loading;
    if (hasLoaded && event.topShowView != LevelScreen::Current() && !ViewMgr::Instance()->IsViewShow<LoadingView>()
        && GameGlobalData::LocalData().HavePassedNoviceGuidance()) {
        MapListView::FetchPictures(LevelManager::Instance()->CurrentEMainType());
        CollectionSchedule::FetchPictures();
    }
}

/// Once in each start, and not before the player has seen what there is to be told of.
void GameManager::OnHomeShown(const OnMainUIOnShowEvent&)
{
    EventMgr::Instance().RemoveListener<OnMainUIOnShowEvent>({ this, &GameManager::OnHomeShown });
    RequestNotification();
}

void GameManager::StartManagers()
{
    Attempt([] {
        if (SROptions::IsOpenCheat()) {
            engine::OptionsConsole::Initialise(Talvo::TalvoSettings::Instance().ConsoleSetting.EntryCode);
        }
    });
    Attempt([] { Talvo::TalvoSDK::SetBannerBackgroundColor(1, 1, 1, 1); });
    Attempt([] { GameAssetMgr::Instance()->Initialize(); });
    // Before anything writes the player's data for the first time.
    Attempt([this] { IsOldPlayer = engine::Files::Exists(PlayerDataMgr::JsonPath()); });
    Attempt([] { ViewMgr::Instance()->InitViewMgr(GameQuality::Quality() != EGameQuality::LOW); });
    Attempt([] { PlayerDataMgr::Instance().InitData(); });
}

void GameManager::GameLaunchBeforeFirebase()
{
    GameLog::InitGameLog();
    GameQuality::Init();
    Talvo::DeviceUtil::GetDeviceInfo();
    ILUtil::InitGameLanguage();
    GameGlobalData::Instance().InitGameData();
    // These begin to download what a new player needs after the first map, the next map first.
    ResourceSubstitutionManager::Instance().Touch();
    ChooseLevelModel::Instance().Touch();
    EventsLevelsDataMgr::Instance().Touch();
}

void GameManager::OnStart()
{
    Log::Info(engine::Format("进入game场景时间->{:.3f}", engine::Clock::Time()));
    AllConfigManager::Init();
    GameForegroundCheck::TouchInstance();
    IAPManager::Instance().Touch();
    GigBagManager::Instance().Touch(); // it counts the finds of the first map, too
    TestStoreView::Install();
    TalvoSDKService::Instance().InitService(
        { this, &GameManager::GameLaunchAfterFirebase }, PlayerDataMgr::Instance().IsNoAD());
}

void GameManager::GameLaunchAfterFirebase()
{
    FirebaseUtil::InitializeFirebaseComp(&TellOfPlayer);
    StartRoutine(CheckNetConnection());
}

engine::Task<> GameManager::CheckNetConnection()
{
    isNetConnection = NetworkUtil::IsNetAvaliable();
    for (;;) {
        co_await delay;
        const bool isConnected = NetworkUtil::IsNetAvaliable();
        if (std::exchange(isNetConnection, isConnected) != isConnected) {
            Analytics::NetConnection(isConnected);
        }
    }
}

void GameManager::RequestNotification()
{
    Log::Info("--- Target 33 Request Notification ---");
    try {
        engine::Permissions::Request(engine::Permission::Notifications, {});
    } catch (...) {
        FirebaseUtil::LogException(
            std::make_exception_ptr(engine::Failure("Notification error", std::current_exception())));
    }
}

} // namespace vistoro
