/*
 * Sends the events about settings, restored progress, ratings, saved pictures, the network and
 * cleared files. Each method turns its flags and enums into texts and passes them straight to
 * `LogEvent`, without remembering anything. The switches for music, sound and vibration share one
 * helper, as do the two rating events, so that their fields stay alike.
 */
#include "services/analytics/ProgramEvents.h"

#include "engine/types/EnumNames.h"
#include "sdk/DeviceUtil.h"
#include "sdk/ZPVConfig.h"
#include "services/analytics/EventForms.h"

namespace vistoro {

using namespace event_forms;

namespace {

void TellSwitch(const char* event, ProgramEvents::ESettingSource source, bool isOn)
{
    // The source is sent by its enum name, so renaming an enumerator would change the reports.
    EventLog::LogEvent(event, { { "item_category", engine::EnumName(source) }, { "item_name", OnOrOff(isOn) } });
}

const char* PlaceOfRating(bool isInLevel)
{
    return isInLevel ? "level" : "settlement";
}

} // namespace

void ProgramEvents::SettingMusic(ESettingSource source, bool isOn)
{
    TellSwitch("setting_music", source, isOn);
}

void ProgramEvents::SettingSound(ESettingSource source, bool isOn)
{
    TellSwitch("setting_sound", source, isOn);
}

void ProgramEvents::SettingVibration(ESettingSource source, bool isOn)
{
    TellSwitch("setting_vibration", source, isOn);
}

void ProgramEvents::AreaTipsSettingAnalyticsEvent(bool isOn)
{
    // No source is sent with this switch, unlike with the three above.
    LogEvent("setting_zone_hint", { { "item_name", OnOrOff(isOn) } });
}

void ProgramEvents::RestoreProgress(bool isSuccess)
{
    LogEvent("restore_progress", { { "item_name", TrueOrFalse(isSuccess) } });
}

void ProgramEvents::RestorePopUpViewAnalyticsEvent(const std::string& clickType)
{
    LogEvent("progress_recovery_popup", { { "clk_type", clickType } });
}

void ProgramEvents::RateImp(bool isInLevel)
{
    LogEvent("rate_imp", { { "type", PlaceOfRating(isInLevel) } });
}

void ProgramEvents::RateNow(int stars, bool isInLevel)
{
    // The stars are sent as text, so a rating without a choice is "0".
    LogEvent("rate_now", { { "item_name", std::to_string(stars) }, { "type", PlaceOfRating(isInLevel) } });
}

void ProgramEvents::MapDownloadResult(
    const std::string& mapID, EMapDownloadResultFrom from, MapDownloadResultResult result)
{
    LogEvent("map_download_result",
        { { "item_id", mapID }, { "from", engine::EnumName(from) }, { "result", engine::EnumName(result) } });
}

void ProgramEvents::NetConnection(bool isNetConnected)
{
    LogEvent("net_connection", { { "item_name", TrueOrFalse(isNetConnected) } });
}

void ProgramEvents::DeleteResource()
{
    const Talvo::ZPVConfig::DeviceFacts& device = Talvo::ZPVConfig::Facts();
    // The event reads the facts through the reference after this call, so what the call writes
    // into them still reaches the event. With a copy taken before, an empty model would stay
    // empty.
    if (device.ZPV_MODEL.empty()) {
        Talvo::DeviceUtil::GetDeviceInfo();
    }
    LogEvent("delete_resource", { { "device_type", device.ZPV_BRAND + ":" + device.ZPV_MODEL } });
}

} // namespace vistoro
