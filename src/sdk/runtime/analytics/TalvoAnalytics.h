#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// A group of players whose events go to the same place.
struct AnalyticsExperiment {
    static void Describe(engine::Type<AnalyticsExperiment>& type);

    std::string groupId = "not_set";
    std::string baseUrl;
    std::vector<std::string> uploadIpAddress;
    bool enableErrorLog = true;
};

/// Packaged as "talvo_analytics_exp", and replaced by the remote value of that name.
struct AnalyticsExperiments {
    static void Describe(engine::Type<AnalyticsExperiments>& type);

    bool enable = true;
    std::vector<AnalyticsExperiment> experiments;
};

/// Starts the publisher's own analytics service with the experiment that this player is part of. A
/// player stays in their group until the remote configuration names another one.
class TalvoAnalytics {
public:
    static void Init(const std::string& firebaseId, std::function<void()> answer);
    static bool IsReady();
    static std::string ExperimentGroupId(); ///< "not_set" before the start

    static AnalyticsExperiment GetInitParams();
};

} // namespace Talvo
