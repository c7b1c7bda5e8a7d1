#include "rating/MailTemplate.h"

#include "core/EngineExtensions.h"
#include "core/ILUtil.h"
#include "core/TextTools.h"
#include "core/TimeUtil.h"
#include "core/TipView.h"
#include "data/AllConfigManager.h"
#include "data/GameGlobalData.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/device/Browser.h"
#include "engine/types/EnumNames.h"
#include "engine/types/Format.h"
#include "sdk/TalvoAppVersion.h"
#include "sdk/TalvoSDK.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"
#include "sdk/runtime/identity/Masked.h"

namespace vistoro {

namespace {

constexpr const char* SeparatorLine = "--------------------\n";

/// With the number of the build, where it has one.
std::string Version()
{
    const auto version = Talvo::TalvoAppVersion::Load();
    return version.raw.empty() ? version.version : version.raw;
}

/// Several are parted by commas. The publisher can change them from afar: nothing but addresses gets through.
std::string Recipients()
{
    std::string escaped = EngineExtensions::EscapeURL(Talvo::TalvoSettings::Instance().SupportEmail);
    escaped = Replace(std::move(escaped), "%40", "@");
    return Replace(std::move(escaped), "%2C", ",");
}

std::string LatestUnlockedMap()
{
    const auto maps = AllConfigManager::NormalConfige();
    const LevelData* map = maps ? maps->GetLevelData(PlayerDataMgr::Instance().playerData->GetMainLevel()) : nullptr;
    return map ? map->map_id : "come_soon";
}

bool HasPaidThisMonth()
{
    const std::int64_t paid = GameGlobalData::LocalData().lastIAPTimestamp;
    const engine::DateTime then = TimeUtil::ConvertTimeSpanToLocalTime(paid), now = engine::Calendar::Now();
    return paid > 0 && then.Month() == now.Month() && then.Year() == now.Year();
}

/// For support, whatever the player's language: "Friday, December 25, 2026 5:39:00 AM".
std::string ReportTime()
{
    constexpr const char* Days[] = { "Sunday", "Monday", "Tuesday", "Wednesday", "Thursday", "Friday", "Saturday" };
    constexpr const char* Months[] = { "January", "February", "March", "April", "May", "June", "July", "August",
        "September", "October", "November", "December" };
    const engine::DateTime now = engine::Calendar::Now();
    const int hour = now.Hour() % 12 == 0 ? 12 : now.Hour() % 12;
    return engine::Format("{0}, {1} {2}, {3} {4}:{5} {6}", Days[now.DayOfWeek()], Months[now.Month() - 1], now.Day(),
        now.Year(), hour, now.Format("mm:ss"), now.Hour() < 12 ? "AM" : "PM");
}

void SendMailByMailApp(const std::string& subject, const std::string& body)
{
    const bool isOpen = engine::Browser::Open("mailto:" + Recipients()
        + "?subject=" + EngineExtensions::EscapeURL(subject) + "&body=" + EngineExtensions::EscapeURL(body));
    if (!isOpen) { // no mail program here: at least the player learns where to write to
        TipUtil::ShowTip(Talvo::TalvoSettings::Instance().SupportEmail);
    }
}

} // namespace

void MailTemplate::SendSettingContactUsMail()
{
    SendMailByMailApp("Feedback-Vistoro(" + Version() + ")", SeparatorLine + GenerateMailUserContent());
}

void MailTemplate::SendRateMail(const std::string& advice, int stars)
{
    SendMailByMailApp(engine::Format("Rate Feedback-Vistoro({0},rate-{1})", Version(), stars),
        advice + "\n" + SeparatorLine + engine::Format("RATING:{0}\n", stars) + GenerateMailUserContent());
}

std::string MailTemplate::GenerateMailUserContent()
{
    const PlayerDataMgr& player = PlayerDataMgr::Instance();
    const auto& device = Talvo::ZPVConfig::Facts();
    std::string text;
    const auto line = [&text](
                          const char* name, const auto& value) { text += engine::Format("{0}:{1}\n", name, value); };
    line("REPORTTIME", ReportTime());
    line("VERSION", device.ZPV_APP_VERSION);
    line("DEVICEID", Talvo::Masked(Talvo::ZPVConfig::ZPV_DEVICE_ID()));
    line("USER_ID", Talvo::TalvoSDK::UID());
    line("LEVEL", player.playerData->GetMainLevel());
    line("THELATESTUNLOCKMAP", LatestUnlockedMap());
    line("COIN", player.Coin());
    line("HINT", player.GetItemCount(PropsType::Magnifier));
    line("HOURGLASS", player.GetItemCount(PropsType::Hourglasses));
    line("PAYMENT(MONTHLY)", HasPaidThisMonth() ? "yes" : "no");
    line("COUNTRY", device.ZPV_COUNTRY_CODE);
    line("LANGUAGE", engine::EnumName(ILUtil::CurrentLanguage()));
    line("BRAND", device.ZPV_BRAND);
    line("MODEL", device.ZPV_MODEL);
    return text;
}

} // namespace vistoro
