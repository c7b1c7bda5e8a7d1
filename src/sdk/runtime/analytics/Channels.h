#pragma once

#include "sdk/runtime/analytics/EventDriver.h"

namespace Talvo {

/// The cloud backend's analytics.
class FirebaseEventDriver : public AbstractEventDriver {
    void FlushTrackingEvent(const TrackingEvent& event) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void ReportIdentity(const std::string& name, const std::string& value) override; ///< it only asks who plays
};

/// The attribution service knows events by tokens of its own, and only those that have one.
class AdjustEventDriver : public AbstractEventDriver {
    void FlushTrackingEvent(const TrackingEvent& event) override;
};

/// The social network.
class FBEventDriver : public AbstractEventDriver {
    void FlushTrackingEvent(const TrackingEvent& event) override;
};

/// The publisher's own service.
class TalvoEventDriver : public AbstractEventDriver {
    void FlushTrackingEvent(const TrackingEvent& event) override;
    void SetUserProperty(const std::string& name, const std::string& value) override;
    void ReportIdentity(const std::string& name, const std::string& value) override;
};

} // namespace Talvo
