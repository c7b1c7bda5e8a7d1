#include "start/SplashView.h"

#include "content/AssetBundleMgr.h"
#include "content/GameAssetMgr.h"
#include "content/PackageConfig.h"
#include "content/ResourceSubstitutionManager.h"
#include "core/CoroutineTools.h"
#include "core/DialogView.h"
#include "core/GameLog.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameGlobalData.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Slider.h"
#include "home/BackgroundView.h"
#include "home/RestoreProgressManager.h"
#include "home/maps/MapListView.h"
#include "level/LevelAndUIBase.h"
#include "level/LoadingView.h"
#include "modes/MainLevel.h"
#include "modes/MapEntrances.h"
#include "modes/OpenLevel.h"
#include "services/FirebaseUtil.h"
#include "start/GameManager.h"
#include "store/ads/ConsentView.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;

namespace {

constexpr float MusicVolume = 0.75f;
constexpr std::size_t RoomForProgress = 100'000; // bytes; less than that, and nothing can be saved
constexpr double CurtainSeconds = 0.6; // until the clouds of the loading view cover the screen

bool IsGameReady()
{
    return ViewMgr::Instance()->IsCacheFinish() && GameAssetMgr::Instance()->IsCacheFinish()
        && AllConfigManager::AllConfigLoaded();
}

/// The files of the map that a new player plays first. Should that map be on no list,
/// the first free one takes its place.
Ref<MapAsset> FindNoviceMap()
{
    const std::string mapID = PackageConfig::NoviceMapID();
    if (const Ref<MapAsset> asset = ResourceSubstitutionManager::Instance().GetMapAsset(mapID)) {
        return asset;
    }
    FirebaseUtil::LogException(std::make_exception_ptr(engine::NullReference("配置没有" + mapID + "包内地图配置")));
    const std::shared_ptr<const MainConfige> maps = AllConfigManager::NormalConfige();
    const LevelData* first = maps == nullptr ? nullptr : maps->GetLevelData(0);
    return first == nullptr ? Ref<MapAsset>() : ResourceSubstitutionManager::Instance().GetMapAsset(first->map_id);
}

bool IsNewPlayer()
{
    return GameGlobalData::LocalData().IsFirstEnterTheGame() && !GameManager::Instance()->IsOldPlayer;
}

void OpenAhead(const MapAsset& asset)
{
    if (asset.IsAvailable()) {
        AssetBundleMgr::OpenAhead({ asset.CurrentMapAsset().UsablePath(), asset.CurrentSceneAsset().UsablePath(),
            asset.CurrentAdapterAsset().UsablePath() });
    }
}

void LogMissingFiles(const MapAsset& asset)
{
    const auto log = [](const char* name, const LevelIndependentAssets& file) {
        GameLog::LogError(std::string(name) + " " + (file.IsAvailable() ? "True" : "False"));
    };
    log("AdapterAsset", asset.CurrentAdapterAsset());
    log("MapAsset", asset.CurrentMapAsset());
    log("SceneAsset", asset.CurrentSceneAsset());
    log("ThumbnailAsset", asset.CurrentThumbnailAsset());
    GameLog::LogError("首次进入游戏直接打开第一关失败，资源可能不齐全");
}

/// What the splash screen has shown is of no use any more.
engine::Task<> ReleaseUnused()
{
    co_await engine::Frames(2); // until its objects are gone
    engine::Assets::ReleaseUnused();
}

/// As soon as the player can see it.
engine::Task<> WarnThatNothingIsSaved()
{
    const engine::Until isVisible([] { return !ViewMgr::Instance()->IsViewShow<LoadingView>(); });
    co_await isVisible;
    DialogUtil::ShowDialog("not_saved.title", "not_saved.text", {}, [] { engine::App::Quit(); });
}

} // namespace

void SplashView::Describe(engine::Type<SplashView>& type)
{
    type.Base<engine::Component>();
    type.Field("slider", &SplashView::slider);
    type.Field("sliderText", &SplashView::sliderText);
    type.Field("addSliderValue", &SplashView::addSliderValue);
}

void SplashView::OnCreate()
{
    slider->SetValue(0);
    FirebaseUtil::OnFetchRemoteSuccess().Add({ this, [this] { hasRemoteConfig = true; } });
    StartRoutine(WaitAndRoute());
}

void SplashView::OnStart()
{
    if (IsNewPlayer()) {
        GetComponent<engine::Canvas>()->SetSortingOrder(-1); // the question for consent and the clouds come over it
    }
}

void SplashView::OnUpdate()
{
    slider->SetValue(std::min(slider->Value() + addSliderValue, targetValue));
    sliderText->SetText(std::to_string(static_cast<int>(slider->Value() * 100)) + "%");
}

engine::Task<> SplashView::WaitAndRoute()
{
    co_await engine::Until(&IsGameReady);
    targetValue = 1;
    StartRoutine(PrepareNext()); // the bar takes its time
    co_await engine::Until([this] { return slider->Value() >= 1; });
    co_await engine::Frames(1); // the player sees it full

    if (IsNewPlayer()) {
        // The question for consent would cover the first picture as it opens.
        co_await engine::Until([] { return !ViewMgr::Instance()->IsViewShow<ConsentView>(); });
        OpenNoviceMap();
    } else {
        GoHome();
    }
    MusicManager::Instance()->PlayBackgroundMusic(MusicVolume, true, ESoundType::Bg);
}

/// Where files are downloaded from is settled when somebody first asks for a map, so that has to
/// wait for the publisher's answer. If none comes in time, what follows the bar does it all.
engine::Task<> SplashView::PrepareNext()
{
    co_await engine::Until([this] { return hasRemoteConfig; });
    if (!IsNewPlayer()) {
        engine::Task<> reading = ResourceSubstitutionManager::Instance().ReadAhead();
        co_await reading;
        MapListView::FetchPictures(EMainType::Free);
    } else if ((noviceMap = FindNoviceMap())) {
        OpenAhead(*noviceMap);
    }
}

void SplashView::OpenNoviceMap()
{
    try {
        GameGlobalData::LocalData().SetIsFirstEnterTheGame(false);
        const Ref<MapAsset> asset = noviceMap ? noviceMap : FindNoviceMap();
        if (!asset->IsAvailable()) {
            LogMissingFiles(*asset);
            GoHome();
            return;
        }
        ViewMgr::SetDisableBack(true); // until the guide through the first level has ended
        RestoreProgressManager::TouchInstance(); // it has the cloud's answer when they come home
        StartRoutine(LeaveBehindCurtain());
        // If the level fails to load, the level engine itself leads home.
        const bool isOpening = OpenLevelNow(FinditEntrance(*MainLevel::GetMainLevel(asset->MapId(), EMainType::Free)),
            { .failed = [] { ViewMgr::SetDisableBack(false); } });
        if (!isOpening) {
            GoHome();
        }
    } catch (...) {
        const std::string failure = "第一次进入游戏打开关卡出错" + engine::DescribeFailure(std::current_exception());
        GoHome();
        GameLog::LogError(failure);
        FirebaseUtil::LogMessage(failure, true);
    }
}

void SplashView::GoHome()
{
    ShowHome({ this, &SplashView::DestroySplash });
}

void SplashView::ShowHome(engine::Action shown)
{
    ViewMgr::SetDisableBack(false);
    ViewMgr::Instance()->CloseView<LoadingView>();
    const auto opened = [shown](const Ref<BackgroundView>& home) {
        home->SwallowFirstTaps(ViewBase::WhileTapping); // a tap that was meant for the splash screen opens no picture
        if (const auto question = ViewMgr::Instance()->GetView<ConsentView>()) {
            question->SwallowFirstTaps(ViewBase::WhileTapping); // and answers nothing
        }
        shown();
    };
    // Even if the home screen is broken the splash screen goes, so that others can show.
    ViewMgr::Instance()->ShowView<BackgroundView>({ .opened = opened, .failed = shown });
}

engine::Task<> SplashView::LeaveBehindCurtain()
{
    co_await engine::Seconds(CurtainSeconds);
    DestroySplash();
}

void SplashView::DestroySplash()
{
    engine::Destroy(Ref<engine::Object>(&GetObject()));
    CoroutineTools::Instance()->StartRoutine(ReleaseUnused());
    if (!engine::Files::CanWriteIn(engine::Folders::Persistent(), RoomForProgress)) {
        CoroutineTools::Instance()->StartRoutine(WarnThatNothingIsSaved());
    }
}

} // namespace vistoro
