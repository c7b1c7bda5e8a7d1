#pragma once

#include "sdk/Values.h"

#include <string>

namespace Talvo {

/// How players get along with what they are taught and asked: lessons, and the questions for permissions.
class GuidanceFacade {
public:
    // Lessons. Steps count from 1.

    static void LogTutorialBegin(const EventData& extra = {});
    static void LogTutorialImp(int step, const EventData& extra = {}); ///< the step is shown
    static void LogTutorialNextClick(int step, const EventData& extra = {});
    static void LogTutorialComplete(const EventData& extra = {});
    static void LogTutorialClose(const EventData& extra = {}); ///< before its end

    // May we send notices? `scene`: where it is asked, if that matters.

    struct NoticeQuestion {
        int requestTimes = 0, showTimes = 0, deniedTimes = 0;
        std::string promptTrigger = {}; ///< what led to it
        std::string style = "default", scene = {};
    };
    static void LogNotiPermImp(const NoticeQuestion& question, const EventData& extra = {});
    static void LogNotiPermResult(
        const NoticeQuestion& question, const std::string& result, const EventData& extra = {});
    /// The page that explains why we ask.
    static void LogNotiPermRationaleImp(
        const std::string& pageName, const std::string& scene = {}, const EventData& extra = {});
    static void LogNotiPermRationaleResult(const std::string& result, const std::string& pageName,
        const std::string& scene = {}, const EventData& extra = {});

    // May we know this device across programs? The page that leads a player who has refused to the settings.

    struct TrackingQuestion {
        std::string type = {};
        int showTimes = 1, installDays = 0;
    };
    static void LogAttReguideImp(const TrackingQuestion& question, const EventData& extra = {});
    static void LogAttReguideClick(
        const TrackingQuestion& question, const std::string& action, const EventData& extra = {});
    static void LogAttReguideResult(const TrackingQuestion& question, const std::string& action,
        const std::string& result, const EventData& extra = {});
};

} // namespace Talvo
