#include "sdk/TalvoRating.h"

#include "engine/device/Browser.h"
#include "engine/device/Device.h"
#include "engine/device/PhoneServices.h"
#include "engine/net/UrlText.h"
#include "sdk/TalvoAppVersion.h"
#include "sdk/TalvoSettings.h"
#include "sdk/ZPVConfig.h"

namespace Talvo {

namespace {

std::string UsualBody()
{
    const engine::DeviceFacts& device = engine::Device::Facts();
    return "Please Enter your message here\n________\nPlease Do Not Modify This\nGame: "
        + TalvoSettings::Instance().ProductName + "\nModel: " + device.model + "\nOS: " + device.system
        + "\nUserId: " + ZPVConfig::ZPV_UID() + "\n\nVersion: " + TalvoAppVersion::Load().version + "\n________";
}

} // namespace

void TalvoRating::ShowRating()
{
    engine::StoreReview::Ask();
}

void TalvoRating::SetEmailFeedback(const std::string& email, const std::string& title, const std::string& body)
{
    const std::string subject =
        title.empty() ? "Some suggestions for improving " + TalvoSettings::Instance().ProductName : title;
    engine::Browser::Open("mailto:" + email + "?subject=" + engine::EscapeUrl(subject)
        + "&body=" + engine::EscapeUrl(body.empty() ? UsualBody() : body));
}

} // namespace Talvo
