#include "content/GameAssetMgr.h"
#include "core/ILUtil.h"
#include "core/ViewMgr.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "debug/Subjects.h"
#include "engine/app/Log.h"
#include "home/favorites/FavoritesFolderModel.h"
#include "modes/events/EventsLevelsDataMgr.h"
#include "progression/LevelQuestConfig.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/SocialNetwork.h"
#include "sdk/runtime/ads/ADServiceBase.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

namespace {

class AppOptions {
public:
    static void Describe(engine::Type<AppOptions>& type)
    {
        DescribeServices(type);
        DescribeCheats(type);
        type.Operation("SplashCheckInfo", &AppOptions::SplashCheckInfo).Category(CheatGroup).Label("SplashCheckInfo");
        type.Operation("FetchRemoteConfig", &AppOptions::FetchRemoteConfig)
            .Category(CheatGroup)
            .Label("拉取RemoteConfig");
        type.Operation("RefreshEvents", &AppOptions::RefreshEvents).Category(CheatGroup).Label("修改events的时间");
    }

private:
    static engine::FieldOptions DescribeLanguage(engine::Type<AppOptions>& type, const char* name)
    {
        return type.Property(
            name, [](const AppOptions&) { return ILUtil::CurrentLanguage(); },
            [](AppOptions&, ILLanguage language) { ILUtil::ChangeLanguage(language); });
    }

    static void DescribeServices(engine::Type<AppOptions>& type)
    {
        constexpr const char* Sdk = "SDK";
        DescribeLanguage(type, "CurrentLanguage1").Category("修改语言").Label("更改语言").Sort(-1);
        type.Property("MaxSDKInit", [](const AppOptions&) { return Talvo::ADServiceBase::Instance().IsInitialized(); })
            .Category(Sdk)
            .Label("广告SDK");
        type.Property("FirebaseSDKInit", [](const AppOptions&) { return FirebaseUtil::IsFirebaseInitialized(); })
            .Category(Sdk)
            .Label("Firebase SDK");
        type.Property("FBSDKInit", [](const AppOptions&) { return Talvo::SocialNetwork::Current().IsInitialized(); })
            .Category(Sdk)
            .Label("Facebook SDK");
    }

    static void DescribeCheats(engine::Type<AppOptions>& type)
    {
        Kept(type, "OneClickClearance", &SROptions::DeBugData::oneClickClearance)
            .Category(CheatGroup)
            .Label("显示一键通关的按钮");
        type.Property(
                "EnableDebugAnalytics", [](const AppOptions&) { return SROptions::Saved().enableDebugAnalytics; },
                [](AppOptions&, bool isOn) {
                    SROptions::Keep(&SROptions::DeBugData::enableDebugAnalytics, isOn, true);
                    Talvo::Analytics::EnableDebugAnalytics(isOn);
                })
            .Category(CheatGroup)
            .Label("debug是否上报打点");
        DescribeLanguage(type, "CurrentLanguage").Category(CheatGroup).Label("更改语言");
        // Until the next fetch of the remote settings.
        type.Property(
                "EnableDebugLevelQuest",
                [](const AppOptions&) { return GameConfig::GetConfig<LevelQuestConfig>()->function_open; },
                [](AppOptions&, bool isOpen) { GameConfig::GetConfig<LevelQuestConfig>()->function_open = isOpen; })
            .Category(CheatGroup)
            .Label("打开小目标任务");
        type.Property(
                "IsNewDay", [](const AppOptions&) { return GameGlobalData::LocalData().IsNewDay(); },
                [](AppOptions&, bool isNew) { GameGlobalData::LocalData().SetIsNewDay(isNew); })
            .Category(CheatGroup)
            .Label("每次登陆都拉取firestore资源更新判断")
            .Sort(1);
        type.Property(
                "SetFavoritesBigImageMaxTouchScale",
                [](const AppOptions&) { return FavoritesFolderModel::Instance().GetTouchScaleMaxValue(); },
                [](AppOptions&, float scale) { FavoritesFolderModel::Instance().SetTouchScaleMaxValue(scale); })
            .Category(CheatGroup)
            .Label("修改收藏夹大图最大缩放尺寸")
            .Step(2);
    }

    /// What the splash screen waits for.
    void SplashCheckInfo()
    {
        const auto tell = [](const std::string& what, bool isReady) {
            engine::Log::Error(what + (isReady ? "True" : "False"));
        };
        tell("ViewMgr.Instance.IsCacheFinish:", ViewMgr::Instance()->IsCacheFinish());
        tell("GameAssetMgr.Instance.IsCacheFinish:", GameAssetMgr::Instance()->IsCacheFinish());
        tell("AllConfigManager.AllConfigLoaded:", AllConfigManager::AllConfigLoaded());
    }
    void FetchRemoteConfig() { Talvo::TalvoSDK::FetchAllRemote(true); }
    void RefreshEvents() { EventsLevelsDataMgr::ForgetLastLook(); }
};

} // namespace

void AddAppOptions()
{
    AddOptions<AppOptions>();
}

} // namespace vistoro
