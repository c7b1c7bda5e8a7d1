#include "sdk/runtime/identity/IDHelper.h"

#include "engine/app/Log.h"
#include "engine/types/Format.h"
#include "engine/types/Md5.h"

#include <algorithm>

namespace Talvo {

namespace {

constexpr std::size_t Digits = 32;

std::string WithHyphens(std::string digits)
{
    for (const std::size_t place : { 20, 16, 12, 8 }) {
        digits.insert(place, 1, '-');
    }
    return digits;
}

} // namespace

std::string IDHelper::GenUUID(const std::string& uid)
{
    if (uid.empty()) {
        engine::Log::Info("<color=red>Invalid Key</color>");
        return {};
    }
    constexpr std::size_t LongKey = 14;
    const std::string key = uid.substr(uid.rfind('-') + 1); // all of it without a "-"
    return key.size() < LongKey ? MakeTalvoKeyUUID(key) : MakeUUIDV5(uid);
}

std::string IDHelper::MakeTalvoKeyUUID(std::string_view key)
{
    std::string digits;
    for (const char letter : key) {
        digits += engine::Format("{:02x}", static_cast<unsigned char>(letter));
    }
    const std::size_t room = Digits - std::string_view(UUID_PREFIX).size();
    return digits.size() > room ? std::string()
                                : WithHyphens(UUID_PREFIX + std::string(room - digits.size(), '0') + digits);
}

std::string IDHelper::MakeUUIDV5(std::string_view key)
{
    auto bytes = engine::Md5(key);
    bytes[6] = static_cast<std::uint8_t>(0x50 | (bytes[6] & 0x0f));
    // The first three groups are numbers with their lowest byte first.
    std::reverse(bytes.begin(), bytes.begin() + 4);
    std::reverse(bytes.begin() + 4, bytes.begin() + 6);
    std::reverse(bytes.begin() + 6, bytes.begin() + 8);
    std::string digits;
    for (const std::uint8_t byte : bytes) {
        digits += engine::Format("{:02x}", byte);
    }
    return WithHyphens(std::move(digits));
}

} // namespace Talvo
