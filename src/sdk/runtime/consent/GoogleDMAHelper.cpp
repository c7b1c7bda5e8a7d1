#include "sdk/runtime/consent/GoogleDMAHelper.h"

#include "engine/app/Log.h"
#include "engine/storage/Preferences.h"
#include "sdk/TalvoSDK.h"
#include "sdk/outside/Attribution.h"
#include "sdk/outside/CloudBackend.h"

#include <algorithm>
#include <charconv>
#include <vector>

namespace Talvo {

namespace {

constexpr const char* Tag = "[TalvoConsent]";
constexpr const char* DmaResult = "DmaResult"; // the last one reported
constexpr const char* NotInEEA = "not_eea";
constexpr std::size_t Purposes = 11, Consents = 4;

std::vector<std::string> Split(const std::string& text, char separator)
{
    std::vector<std::string> parts;
    for (std::size_t from = 0;;) {
        const std::size_t end = text.find(separator, from);
        parts.push_back(text.substr(from, end - from));
        if (end == std::string::npos) {
            return parts;
        }
        from = end + 1;
    }
}

bool IsGranted(const std::string& part, const std::string& purposes)
{
    if (part.empty() || part == "0") {
        return true; // needs no purpose
    }
    const std::vector<std::string> needed = Split(part, '&');
    return std::all_of(needed.begin(), needed.end(), [&](const std::string& purpose) {
        std::size_t number = 0;
        const char* end = purpose.data() + purpose.size();
        const auto read = std::from_chars(purpose.data(), end, number);
        return read.ptr == end && number >= 1 && number <= Purposes && purposes[number - 1] == '1';
    });
}

/// Else no law wants the question here.
bool IsInEEA(const std::string& purposes)
{
    return !purposes.empty() && purposes.find_first_not_of("01") == std::string::npos;
}

std::string FitPurposes(std::string purposes)
{
    purposes.resize(Purposes, '0');
    return purposes;
}

/// "1" for yes, "0" for no.
void TellAttribution(const std::string& isInEEA, const std::string& adPersonalization, const std::string& adUserData)
{
    Attribution::Current().ShareWithPartner("google_dma",
        { { "eea", isInEEA }, { "ad_personalization", adPersonalization }, { "ad_user_data", adUserData } });
}

} // namespace

std::string GoogleDMAHelper::Apply(const std::string& purposes, const std::string& mapRule)
{
    std::string rule = mapRule.empty() ? DefaultMapRules : mapRule;
    std::erase(rule, ' ');
    const std::vector<std::string> parts = Split(rule, ',');
    std::string result(Consents, '0');
    if (parts.size() == Consents) {
        std::transform(
            parts.begin(), parts.end(), result.begin(), [allowed = FitPurposes(purposes)](const std::string& part) {
                return IsGranted(part, allowed) ? '1' : '0';
            });
    }
    return result;
}

bool GoogleDMAHelper::AllowsPartners(const std::string& purposes)
{
    return !IsInEEA(purposes) || Apply(purposes, DefaultMapRules).back() == '1'; // to use the player's data for ads
}

void GoogleDMAHelper::SetDMAStatus(const std::string& purposes, const std::string& mapRule)
{
    if (!IsInEEA(purposes)) {
        engine::Log::Info(
            std::string(Tag) + " --- GoogleDMAHelper:: User is not at EEA countries, purposes: " + purposes);
        if (engine::Preferences::GetText(DmaResult) != NotInEEA) {
            TellAttribution("0", "1", "1");
            engine::Preferences::SetText(DmaResult, NotInEEA);
        }
        return;
    }
    const std::string status = FitPurposes(purposes), result = Apply(purposes, mapRule);
    engine::Log::Info(std::string(Tag) + " --- GoogleDMAHelper::SetDMAStatus - status:" + status + "  result: " + result
        + "  rule:" + (mapRule.empty() ? DefaultMapRules : mapRule));
    CloudBackend::Current().SetConsent({ result[0] == '1', result[1] == '1', result[2] == '1', result[3] == '1' });
    TellAttribution("1", result.substr(2, 1), result.substr(3, 1));
    if (engine::Preferences::GetText(DmaResult) != result) {
        engine::Preferences::SetText(DmaResult, result);
        TalvoSDK::LogEvent("dma_gg", { { "purpose", status }, { "result", result } });
    }
}

} // namespace Talvo
