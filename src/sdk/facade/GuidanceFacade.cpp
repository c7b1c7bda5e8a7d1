#include "sdk/facade/GuidanceFacade.h"

#include "sdk/runtime/analytics/Analytics.h"

namespace Talvo {

namespace {

void Tell(const std::string& event, EventData data, const EventData& extra)
{
    Analytics::Track({ event, Merge(std::move(data), extra) });
}

EventData DataOf(const GuidanceFacade::TrackingQuestion& question)
{
    return { { "type", question.type }, { "show_times", question.showTimes },
        { "install_days", question.installDays } };
}

EventData WithScene(EventData data, const std::string& scene)
{
    if (!scene.empty()) {
        data.emplace_back("item_name", scene);
    }
    return data;
}

} // namespace

// Lessons.

void GuidanceFacade::LogTutorialBegin(const EventData& extra)
{
    Tell("tutorial_begin", {}, extra);
}
void GuidanceFacade::LogTutorialImp(int step, const EventData& extra)
{
    Tell("tutorial_" + std::to_string(step) + "_imp", {}, extra);
}
void GuidanceFacade::LogTutorialNextClick(int step, const EventData& extra)
{
    Tell("tutorial_" + std::to_string(step) + "_next_clk", {}, extra);
}
void GuidanceFacade::LogTutorialComplete(const EventData& extra)
{
    Tell("tutorial_complete", {}, extra);
}
void GuidanceFacade::LogTutorialClose(const EventData& extra)
{
    Tell("tutorial_close", {}, extra);
}

// Notices.

void GuidanceFacade::LogNotiPermImp(const NoticeQuestion& question, const EventData& extra)
{
    Tell("noti_perm_imp",
        WithScene({ { "item_category", question.style }, { "request_times", question.requestTimes },
                      { "show_times", question.showTimes }, { "denied_times", question.deniedTimes },
                      { "prompt_trigger", question.promptTrigger } },
            question.scene),
        extra);
}

void GuidanceFacade::LogNotiPermResult(
    const NoticeQuestion& question, const std::string& result, const EventData& extra)
{
    Tell("noti_perm_result",
        WithScene({ { "request_times", question.requestTimes }, { "show_times", question.showTimes },
                      { "denied_times", question.deniedTimes }, { "prompt_trigger", question.promptTrigger },
                      { "result", result }, { "item_category", question.style } },
            question.scene),
        extra);
}

void GuidanceFacade::LogNotiPermRationaleImp(
    const std::string& pageName, const std::string& scene, const EventData& extra)
{
    Tell("noti_perm_rationale_imp", WithScene({ { "item_category", pageName } }, scene), extra);
}

void GuidanceFacade::LogNotiPermRationaleResult(
    const std::string& result, const std::string& pageName, const std::string& scene, const EventData& extra)
{
    Tell(
        "noti_perm_rationale_result", WithScene({ { "result", result }, { "item_category", pageName } }, scene), extra);
}

// Tracking.

void GuidanceFacade::LogAttReguideImp(const TrackingQuestion& question, const EventData& extra)
{
    Tell("att_reguide_imp", DataOf(question), extra);
}

void GuidanceFacade::LogAttReguideClick(
    const TrackingQuestion& question, const std::string& action, const EventData& extra)
{
    Tell("att_reguide_clk", Merge(DataOf(question), { { "action", action } }), extra);
}

void GuidanceFacade::LogAttReguideResult(
    const TrackingQuestion& question, const std::string& action, const std::string& result, const EventData& extra)
{
    Tell("att_reguide_result", Merge(DataOf(question), { { "action", action }, { "item_category", result } }), extra);
}

} // namespace Talvo
