#include "sdk/runtime/consent/TalvoConsent.h"

#include "engine/app/Log.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"
#include "engine/types/Format.h"
#include "sdk/outside/ConsentAgent.h"
#include "sdk/runtime/consent/GoogleDMAHelper.h"
#include "sdk/runtime/consent/Partners.h"
#include "sdk/runtime/identity/Masked.h"

#include <optional>

namespace Talvo {

using engine::Json;
using engine::Log;

namespace {

constexpr const char* Tag = "[TalvoConsent]";

/// None for anything that isn't an answer to the question.
std::optional<int> StatusOf(const std::string& message)
{
    try {
        const Json answer = Json::Parse(message);
        const Json &data = answer["data"], &status = data["status"];
        if (!(answer["action"] == Json("gdpr")) || !data.IsObject()) {
            return std::nullopt;
        }
        return status.IsNumber() ? static_cast<int>(status.ToInteger()) : 0;
    } catch (const engine::Failure&) {
        return std::nullopt;
    }
}

void OnAnswer(const std::string& message, const std::string& mapRule, const engine::Callback<void(int)>& onComplete)
{
    const std::string purposes = IConsentAgent::Current().GetPurposesValue();
    const std::optional<int> status = StatusOf(message);
    // A question that couldn't be asked is no yes.
    const bool isAnswered =
        !purposes.empty() || status == TalvoConsent::NOT_REQUIRED || status == TalvoConsent::OBTAINED;
    Partners::Decide(isAnswered && GoogleDMAHelper::AllowsPartners(purposes));
    if (isAnswered) {
        GoogleDMAHelper::SetDMAStatus(purposes, mapRule);
    }
    Log::Info(std::string(Tag) + " get callback msg:\n" + message);
    if (!status) {
        Log::Error(std::string(Tag) + " Parse callback Error");
    }
    onComplete(status.value_or(TalvoConsent::UNKNOWN));
}

} // namespace

void TalvoConsent::StartConsent(engine::Callback<void(int)> onComplete, const std::string& deviceId, int debugGeography,
    const std::string& dmaMapRule, bool enableCountryCheck)
{
    Log::Info(engine::Format("{} --- TalvoConsent::StartConsent [{}] - deviceId:[{}]  debugGeography:[{}]  "
                             "dmaMapRule:[{}]  enableCountryCheck:[{}]",
        Tag, Version, Masked(deviceId), debugGeography, dmaMapRule, enableCountryCheck));
    IConsentAgent::Current().RequestGDPR(deviceId, debugGeography == -1 ? DEBUG_GEOGRAPHY_EEA : debugGeography,
        [dmaMapRule, onComplete](const std::string& message) { OnAnswer(message, dmaMapRule, onComplete); });
}

bool TalvoConsent::IsAsking()
{
    return IConsentAgent::Current().IsAsking();
}

} // namespace Talvo
