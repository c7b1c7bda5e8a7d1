#include "sdk/runtime/analytics/TalvoAnalytics.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/app/Random.h"
#include "engine/assets/Assets.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSettings.h"
#include "sdk/facade/RemoteFacade.h"
#include "sdk/outside/AnalyticsAgent.h"
#include "sdk/runtime/identity/BackendRequests.h"
#include "sdk/runtime/identity/FirebaseUtil.h"

#include <algorithm>
#include <atomic>

namespace Talvo {

using engine::Log;

namespace {

constexpr const char* GroupKey = "LocalExperimentGroupId";
constexpr const char* ExperimentsKey = "talvo_analytics_exp";

struct Service {
    std::string groupId = "not_set";
    std::atomic<bool> isReady { false }; // any thread asks
};

Service& State()
{
    return engine::PerRun<Service>();
}

/// None when the text is damaged.
std::optional<AnalyticsExperiments> Read(const std::string& text)
{
    try {
        return engine::FromJson<AnalyticsExperiments>(text, engine::JsonFlavour::Compact);
    } catch (const engine::Failure& failure) {
        Log::Warning(std::string("[SDK][ANU][EXP] --- ") + failure.what());
        return std::nullopt;
    }
}

/// The player's group of old, else one by chance.
AnalyticsExperiment LocalExperiment(const std::vector<AnalyticsExperiment>& experiments)
{
    if (experiments.empty()) {
        return {};
    }
    const std::string saved = engine::Preferences::GetText(GroupKey);
    if (saved.empty()) {
        return experiments[engine::Random::Whole(0, static_cast<int>(experiments.size()))];
    }
    const auto found = std::ranges::find(experiments, saved, &AnalyticsExperiment::groupId);
    return found == experiments.end() ? experiments.front() : *found;
}

AnalyticsExperiment Choose()
{
    const std::string packaged = engine::Assets::PackagedText(std::string(ExperimentsKey) + ".json").value_or("{}");
    const std::vector<AnalyticsExperiment> local = Read(packaged).value_or(AnalyticsExperiments()).experiments;
    const std::string text =
        FirebaseUtil::IsFirebaseInitialized() ? RemoteFacade::GetRemoteString(ExperimentsKey) : std::string();
    const std::optional<AnalyticsExperiments> remote = text.empty() ? std::nullopt : Read(text);
    if (!remote) {
        return LocalExperiment(local);
    }
    if (!remote->enable) {
        Log::Info("[SDK][ANU][EXP] --- #2.2 Analytics EXP Disabled -> using DefaultData");
    }
    const std::vector<AnalyticsExperiment>& experiments = remote->enable ? remote->experiments : local;
    return experiments.empty() ? AnalyticsExperiment() : experiments.front();
}

} // namespace

void AnalyticsExperiment::Describe(engine::Type<AnalyticsExperiment>& type)
{
    type.Field("groupId", &AnalyticsExperiment::groupId);
    type.Field("baseUrl", &AnalyticsExperiment::baseUrl);
    type.Field("uploadIpAddress", &AnalyticsExperiment::uploadIpAddress);
    type.Field("enableErrorLog", &AnalyticsExperiment::enableErrorLog);
}

void AnalyticsExperiments::Describe(engine::Type<AnalyticsExperiments>& type)
{
    type.Field("enable", &AnalyticsExperiments::enable);
    type.Field("experiments", &AnalyticsExperiments::experiments);
}

AnalyticsExperiment TalvoAnalytics::GetInitParams()
{
    AnalyticsExperiment chosen = Choose();
    engine::Preferences::SetText(GroupKey, chosen.groupId);
    return chosen;
}

void TalvoAnalytics::Init(const std::string& firebaseId, std::function<void()> answer)
{
    const AnalyticsExperiment experiment = GetInitParams();
    State().groupId = experiment.groupId;
    AnalyticsAgent::Current().Init({ .appId = TalvoSettings::Instance().ZPVSetting.appID,
                                       .firebaseId = firebaseId,
                                       .device = DeviceInfoData(),
                                       .baseUrl = experiment.baseUrl,
                                       .uploadIpAddress = experiment.uploadIpAddress,
                                       .enableErrorLog = experiment.enableErrorLog },
        std::move(answer));
    State().isReady = true;
    Log::Info(" --- Talvo Analytics [1.12.1] initialized.");
    Log::Info(" --- GroupId: " + experiment.groupId);
}

bool TalvoAnalytics::IsReady()
{
    return State().isReady;
}

std::string TalvoAnalytics::ExperimentGroupId()
{
    return State().groupId;
}

} // namespace Talvo
