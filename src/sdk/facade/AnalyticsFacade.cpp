#include "sdk/facade/AnalyticsFacade.h"

#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSDKModel.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/analytics/Analytics.h"
#include "sdk/runtime/analytics/CrashlyticsAgent.h"
#include "sdk/runtime/analytics/TalvoAnalytics.h"
#include "sdk/runtime/device/NetworkStatusMonitor.h"
#include "sdk/runtime/identity/Masked.h"

#include <algorithm>
#include <cctype>

namespace Talvo {

namespace {

/// `about`: the level or achievement that nobody will hear of.
template <class T> bool IsStarted(const char* operation, const T& about, const char* meant = nullptr)
{
    if (!TalvoSDK::IsInitialSuccess()) {
        TalvoSDK::LogE(engine::Format(":: {} {} :: Please call <TalvoSDK.Start()> first, before you call <{}>.",
            operation, about, meant == nullptr ? operation : meant));
    }
    return TalvoSDK::IsInitialSuccess();
}

bool IsMain(std::string levelType)
{
    std::ranges::transform(levelType, levelType.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return levelType == "main";
}

} // namespace

void AnalyticsFacade::LogEvent(const std::string& eventName, const EventData& data, int priority)
{
    const auto given = priority < 0 ? std::nullopt : std::optional(static_cast<EventPriority>(priority));
    Analytics::Track({ eventName, data, given });
}

void AnalyticsFacade::SetEventPriority(EventPriority priority, const std::string& eventName)
{
    if (!eventName.empty()) {
        Analytics::SetEventPriority(priority, eventName);
    }
}

void AnalyticsFacade::SetEventPriority(EventPriority priority, std::span<const std::string> eventNames)
{
    for (const std::string& name : eventNames) {
        SetEventPriority(priority, name);
    }
}

EventPriority AnalyticsFacade::GetEventPriority(const std::string& eventName)
{
    return Analytics::GetEventPriority(eventName);
}

int AnalyticsFacade::GetEventPriorityInt(const std::string& eventName)
{
    return static_cast<int>(GetEventPriority(eventName));
}

void AnalyticsFacade::SetScreen(const std::string& screen, const std::string& extra)
{
    if (TalvoSDK::IsInitialSuccess()) {
        Analytics::SetCurrentScreen(screen, extra);
    } else {
        TalvoSDK::LogW(":: SetScreen " + screen + " can not be set before SDK init!");
    }
}

std::string AnalyticsFacade::GetTalvoExperimentGroupId()
{
    return TalvoAnalytics::ExperimentGroupId();
}

// Properties of the player.

void AnalyticsFacade::SetUserProperty(const std::string& key, const std::string& value)
{
    Analytics::SetUserProperty(key, value);
}

void AnalyticsFacade::SetUID(const std::string& uid)
{
    Analytics::SetUid(uid);
    CrashlyticsAgent::SetUserId(uid);
}

void AnalyticsFacade::SetUserBLevel(int level)
{
    Analytics::SetBLevel(level);
    TalvoSDKModel::Instance().SetBLevel(level);
}

void AnalyticsFacade::SetUserBPlay(int count)
{
    Analytics::SetBPlay(count);
    TalvoSDKModel::Instance().SetBPlay(count);
}

void AnalyticsFacade::SetUserIsIAP(bool isIapUser)
{
    Analytics::SetIsIapUser(isIapUser);
}

void AnalyticsFacade::SetATTStatus(const std::string& status)
{
    Analytics::SetAttStatus(status);
}

// Levels.

void AnalyticsFacade::LogLevelStart(
    const LevelFacts& level, const std::string& startType, bool isReplay, const EventData& extra)
{
    if (IsStarted("LogLevelStart", level.id)) {
        Analytics::LogLevelStart(level, startType, isReplay, extra);
    }
}

void AnalyticsFacade::LogLevelEnd(const LevelFacts& level, const LevelOutcome& end, const EventData& extra)
{
    if (!IsStarted("LogLevelEnd", level.id)) {
        return;
    }
    Analytics::LogLevelEnd(level, end, extra);
    if (end.result == "success" && TalvoSDK::InitConfig().AutoRecordFinishedLevels) {
        TalvoSDKModel& model = TalvoSDKModel::Instance();
        if (IsMain(level.type)) {
            model.SetBLevel(std::max(level.id, model.BLevel()));
        }
        model.SetBPlay(model.BPlay() + 1);
        LogLevelEndSuccess(model.BPlay(), extra);
    }
}

void AnalyticsFacade::LogLevelFail(const LevelFacts& level, LevelOutcome end, const EventData& extra)
{
    end.result = "fail";
    LogLevelEnd(level, end, extra);
}

void AnalyticsFacade::LogLevelFailExit(const LevelFacts& level, LevelOutcome end, const EventData& extra)
{
    end.result = "exit";
    LogLevelEnd(level, end, extra);
}

void AnalyticsFacade::LogLevelFailTimeout(const LevelFacts& level, LevelOutcome end, const EventData& extra)
{
    end.result = "timeout";
    LogLevelEnd(level, end, extra);
}

void AnalyticsFacade::LogLevelFirstEnd(const LevelFacts& level, const LevelOutcome& end, const EventData& extra)
{
    Analytics::LevelFirstEnd(level, end, extra);
}

void AnalyticsFacade::LogLevelEndSuccess(int bPlay, const EventData& extra)
{
    Analytics::TrackLevelEndSuccessEvent(bPlay, extra);
}

void AnalyticsFacade::LogLevelUp(int playerLevel, const std::string& characterName, const EventData& extra)
{
    if (IsStarted("LogLevelUp", playerLevel)) {
        Analytics::LevelUp(playerLevel, characterName, extra);
    }
}

void AnalyticsFacade::LogAchievement(const std::string& achievementId, const EventData& extra)
{
    if (IsStarted("LogAchievement", achievementId)) {
        Analytics::UnlockAchievement(achievementId, extra);
    }
}

void AnalyticsFacade::LogHpPoints(const std::string& scene, int hp, int hpBefore, int hpAfter, const EventData& extra)
{
    if (IsStarted("LogHpPoints", hp, "LogHpChanged")) {
        LogEvent("hp_points",
            Merge({ { "item_category", scene }, { "hp", hp }, { "hp_before", hpBefore }, { "hp_after", hpAfter } },
                extra));
    }
}

// The screens that sell.

void AnalyticsFacade::LogIAPImp(const std::string& scene, const EventData& extra)
{
    Analytics::IAPImp(scene, extra);
}

void AnalyticsFacade::LogIAPClose(const std::string& scene, const EventData& extra)
{
    Analytics::IAPClose(scene, extra);
}

void AnalyticsFacade::LogIAPClick(const std::string& scene, const std::string& productId, const std::string& basePlan,
    const std::string& offerId, const EventData& extra)
{
    Analytics::IAPClick(scene, productId, basePlan, offerId, extra);
}

// The SDK's own.

void AnalyticsFacade::LogSDKInfo(double seconds)
{
    LogEvent("sdk_info",
        { { "boost_time", engine::Format("{:.6f}", seconds) }, { "device_id", Masked(ZPVConfig::ZPV_DEVICE_ID()) },
            { "version", TalvoSDK::Version }, { "network", NetworkStatusMonitor::GetNetworkStatus() } });
}

void AnalyticsFacade::LogDevAudit(
    const std::string& errorCode, const std::string& err, const std::string& country, const std::string& network)
{
    Analytics::LogDevAudit(
        { { "item_category", "error_event" }, { "item_name", errorCode }, { "err", err } }, country, network);
}

// Crash reports.

void AnalyticsFacade::CrashLog(const std::string& message)
{
    CrashlyticsAgent::Log(message);
}
void AnalyticsFacade::CrashLogException(const std::string& message)
{
    CrashlyticsAgent::LogException(message);
}
void AnalyticsFacade::CrashException(const std::exception_ptr& exception)
{
    Analytics::LogCrashlytics(exception);
}
void AnalyticsFacade::CrashSetCustomKeys(const std::string& key, const std::string& value)
{
    CrashlyticsAgent::SetCustomKey(key, value);
}
void AnalyticsFacade::Report(const std::string& message)
{
    Analytics::LogCrashlytics(message);
}
void AnalyticsFacade::ReportException(const std::string& message)
{
    Analytics::LogCrashlytics(message, true);
}
void AnalyticsFacade::ReportException(const std::exception_ptr& exception)
{
    Analytics::LogCrashlytics(exception);
}

} // namespace Talvo
