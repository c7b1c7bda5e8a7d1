#pragma once

#include "sdk/Values.h"

namespace Talvo {

/// What happens to ads: banners ("bads"), those that fill the screen ("iads"), and films that are rewarded
/// ("rads"). `AdParams` makes the parameters.
class AdEvents {
public:
    static void TrackAdBadsLoad(const EventData& data) { Tell("bads_load", data); }
    static void TrackAdBadsLoaded(const EventData& data) { Tell("bads_loaded", data); }
    static void TrackAdBadsFailed(const EventData& data) { Tell("bads_failed", data); }
    static void TrackAdBadsImp(const EventData& data) { Tell("bads_imp", data); }
    static void TrackAdBadsClick(const EventData& data) { Tell("bads_clk", data); }
    static void TrackAdBadsPaid(const EventData& data) { Tell("bads_paid", data); }
    static void TrackAdBadsHide(int loadedTimes, int failTimes);

    static void TrackAdIadsLoad(const EventData& data) { Tell("iads_load", data); }
    static void TrackAdIadsLoaded(const EventData& data) { Tell("iads_loaded", data); }
    static void TrackAdIadsFailed(const EventData& data) { Tell("iads_failed", data); }
    static void TrackAdIadsImp(const EventData& data) { Tell("iads_imp", data); }
    static void TrackAdIadsClick(const EventData& data) { Tell("iads_clk", data); }
    static void TrackAdIadsClose(const EventData& data) { Tell("iads_close", data); }
    static void TrackAdIadsPaid(const EventData& data) { Tell("iads_paid", data); }

    static void TrackAdRadsLoad(const EventData& data) { Tell("rads_load", data); }
    static void TrackAdRadsLoaded(const EventData& data) { Tell("rads_loaded", data); }
    static void TrackAdRadsFailed(const EventData& data) { Tell("rads_failed", data); }
    static void TrackAdRadsImp(const EventData& data) { Tell("rads_imp", data); }
    static void TrackAdRadsClick(const EventData& data) { Tell("rads_clk", data); }
    static void TrackAdRadsClose(const EventData& data) { Tell("rads_close", data); }
    static void TrackAdRadsPaid(const EventData& data) { Tell("rads_paid", data); }
    /// It also counts them, and tells of the first one of this installation.
    static void TrackAdRadsRewarded(const EventData& data);

    static void ADImpression(const EventData& data) { Tell("ad_impression", data); } ///< any ad that was paid for

private:
    static void Tell(const char* event, const EventData& data);
};

} // namespace Talvo
