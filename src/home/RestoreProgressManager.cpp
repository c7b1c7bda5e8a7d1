#include "home/RestoreProgressManager.h"

#include "content/TypesMapConfig.h"
#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/FileTools.h"
#include "core/GameLog.h"
#include "core/ILUtil.h"
#include "core/NetworkUtil.h"
#include "core/TipView.h"
#include "core/ViewMgr.h"
#include "core/WaitLoadingView.h"
#include "data/AllConfigManager.h"
#include "data/FireStorePlayerData.h"
#include "data/GameConfig.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/types/Type.h"
#include "home/BackgroundView.h"
#include "home/RestoreProgressView.h"
#include "level/LevelManager.h"
#include "level/LevelPopupView.h"
#include "sdk/TalvoSettings.h"
#include "sdk/outside/CloudBackend.h"
#include "services/Analytics.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

using engine::Preferences;

namespace {

constexpr const char* IsShowedRestoreProgressView = "IsShowedRestoreProgressView";
constexpr const char* NoNeedShowView = "NoNeedShowView";
constexpr double LongestSignIn = 15, LongestUpdate = 15; // seconds

/// The player waits for the answer, and can't ask twice.
void SetWaiting(bool isWaiting)
{
    if (isWaiting) {
        ViewMgr::Instance()->ShowView<WaitLoadingView>({ .isSync = true }); // or it could open after its closing
    } else {
        ViewMgr::Instance()->TryCloseView<WaitLoadingView>();
    }
}

void OnRestored(const FireStorePlayerData& cloud)
{
    SetWaiting(false);
    PlayerDataMgr::Instance().RestorePlayerProgress(cloud);
    engine::Files::FinishWriting(); // all records, before the offer is forgotten
    if (FileTools::FinishWriting(PlayerDataMgr::JsonPath())) {
        RestoreProgressManager::OfferNoMore();
    }
    TipUtil::ShowTip(ILUtil::Translate("synchronization_successful"));
    Analytics::RestoreProgress(true);
    MainMapListViewManager::Instance().OverLoadRefreshFreeListView();
    MainMapListViewManager::Instance().RefreshVipListView();
    EventMgr::Instance().Raise(CoinChangeEvent());
    EventMgr::Instance().Raise(OnRestoreSuccess());
    EventMgr::Instance().Raise(EventRestoreProgress());
    EventMgr::Instance().Raise(UpdateBannerHeightEvent()); // the ads may have been bought off there
}

void OnRefused(const std::string& message)
{
    SetWaiting(false);
    Analytics::RestoreProgress(false);
    TipUtil::ShowTip(message);
}

/// At a start the player may be quicker than the sign-in, where there is one.
engine::Task<> AwaitUser()
{
    const bool hasService = !Talvo::TalvoSettings::Instance().ZPVSetting.serviceUrl.empty();
    const double end = engine::Clock::UnscaledTime() + (hasService ? LongestSignIn : 0);
    const engine::Until isOver([end] {
        return FirebaseUtil::CurrentUser() || !NetworkUtil::IsNetAvaliable() || engine::Clock::UnscaledTime() >= end;
    });
    co_await isOver;
}

/// The level lists say which maps there are, so newer ones come first, if they come in time.
engine::Task<> UpdateLists()
{
    const auto lists = GameConfig::GetConfig<TypesMapConfig>();
    if (!lists->isFetchConfigSuccess || !lists->HasGenerations() || !NetworkUtil::IsNetAvaliable()) {
        co_return;
    }
    const auto isUpdated = std::make_shared<bool>(false);
    lists->ConfigUpdate(engine::Action([isUpdated] { *isUpdated = true; }));
    const double end = engine::Clock::UnscaledTime() + LongestUpdate;
    const engine::Until isOver([isUpdated, end] { return *isUpdated || engine::Clock::UnscaledTime() >= end; });
    co_await isOver;
    if (*isUpdated) {
        engine::Task<> loading = AllConfigManager::LoadData();
        co_await loading;
        MainMapListViewManager::Instance().RefreshFreeListView();
        MainMapListViewManager::Instance().RefreshVipListView();
        EventMgr::Instance().Raise(EventConfigUpdate(ELevelType::Challenge));
    }
}

engine::Task<> Restore()
{
    SetWaiting(true);
    engine::Task<> signIn = AwaitUser();
    co_await signIn;
    engine::Task<> update = UpdateLists();
    try {
        co_await update;
    } catch (...) {
        GameLog::LogError(std::current_exception()); // the progress comes back all the same
    }
    FireStorePlayerData::FetchUserData(&OnRestored, &OnRefused);
}

} // namespace

void RestoreProgressManager::Describe(engine::Type<RestoreProgressManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::CreateOnNewSceneObject));
}

void RestoreProgressManager::OnCreate()
{
    ComponentSingleton::OnCreate();
    if (!Preferences::GetBool(IsShowedRestoreProgressView) && !Preferences::GetBool(NoNeedShowView)) {
        StartRoutine(Check());
    }
}

engine::Task<> RestoreProgressManager::Check()
{
    co_await engine::Until([] { return FirebaseUtil::CurrentUser().has_value(); });
    const engine::Ref<RestoreProgressManager> self = this;
    const bool isAtHome = ViewMgr::InstanceExists() && ViewMgr::Instance()->IsViewShow<BackgroundView>();
    FireStorePlayerData::FetchUserData(
        [self](const FireStorePlayerData& cloud) {
            if (self) {
                self->OnAnswer(cloud.GetMainLevel());
            }
        },
        [self, isAtHome](const std::string&) {
            engine::Log::Info("恢复失败");
            if (self && !isAtHome) { // asked in the first lesson: once more at home
                self->StartRoutine(self->CheckAtHome());
            }
        });
}

engine::Task<> RestoreProgressManager::CheckAtHome()
{
    co_await engine::Until([] { return ViewMgr::Instance()->IsViewShow<BackgroundView>(); });
    StartRoutine(Check());
}

void RestoreProgressManager::OnAnswer(int mainLevel)
{
    cloudLevel = mainLevel;
    IsCanShowRestoreView = IsCloudAhead();
    if (IsCanShowRestoreView) {
        TryShowProgressView();
    } else {
        Preferences::SetBool(NoNeedShowView, true);
    }
}

bool RestoreProgressManager::IsCloudAhead() const
{
    return PlayerDataMgr::Instance().playerData->GetMainLevel() < cloudLevel;
}

bool RestoreProgressManager::TryShowProgressView()
{
    const bool isDue = IsCanShowRestoreView && IsCloudAhead() && ViewMgr::Instance()->IsViewShow<BackgroundView>();
    if (isDue) {
        const LevelPopupView::OpenCallBack seen(
            this, [this](const engine::Ref<ViewBase>&) { IsCanShowRestoreView = false; });
        LevelPopupView offer(engine::TypeOf<RestoreProgressView>(), seen);
        offer.isDue = [self = engine::Ref<RestoreProgressManager>(this)] {
            return self->IsCanShowRestoreView && ViewMgr::Instance()->IsInFront(engine::TypeOf<BackgroundView>());
        };
        offer.isUnasked = true;
        LevelManager::Instance()->AddPopupViewInQueueTask( // after the flight of a finished picture
            LevelPopSort::PopupWindowsView, std::move(offer), QueueTaskScenesType::MainEffect);
    }
    return isDue;
}

void RestoreProgressManager::OfferNoMore()
{
    Preferences::SetBool(IsShowedRestoreProgressView, true);
}

void RestoreProgressManager::OnRestoreProgressBtnClick()
{
    engine::Start(Restore());
}

} // namespace vistoro
