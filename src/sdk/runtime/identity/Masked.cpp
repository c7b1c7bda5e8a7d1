#include "sdk/runtime/identity/Masked.h"

#include "engine/json/Json.h"
#include "engine/types/Failure.h"

#include <algorithm>

namespace Talvo {

namespace {

constexpr std::size_t ShownLetters = 4;

void MaskSecrets(engine::Json& value)
{
    for (auto& [name, member] : value.EditFields()) {
        constexpr std::string_view Secrets[] = { "token", "firebaseToken", "deviceToken", "secret", "deviceId",
            "androidId", "idfa", "adid", "gpsAdid", "firebaseAppInstanceId" };
        if (member.IsObject()) {
            MaskSecrets(member);
        } else if (member.IsText() && std::ranges::find(Secrets, name) != std::end(Secrets)) {
            member = Masked(member.ToText());
        }
    }
}

} // namespace

std::string Masked(std::string_view secret)
{
    // Of a short one nothing: its end is too large a part of it.
    const std::size_t shown = secret.size() >= 2 * ShownLetters ? ShownLetters : 0;
    return std::string(secret.size() - shown, '*') + std::string(secret.substr(secret.size() - shown));
}

std::string MaskedBody(std::string_view json)
{
    try {
        engine::Json value = engine::Json::Parse(json);
        if (value.IsObject()) {
            MaskSecrets(value);
            return value.Print();
        }
    } catch (const engine::FormatFailure&) {
    }
    return std::to_string(json.size()) + " bytes";
}

} // namespace Talvo
