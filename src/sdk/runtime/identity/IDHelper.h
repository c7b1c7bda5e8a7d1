#pragma once

#include <string>
#include <string_view>

namespace Talvo {

/// The uuid that stores and ad networks know a player by: the same for the same uid on every
/// device and in every program of the publisher, quirks included.
class IDHelper {
public:
    static constexpr const char* UUID_PREFIX = "1b6eb1";

    static std::string GenUUID(const std::string& uid); ///< empty for an empty uid

    static std::string MakeTalvoKeyUUID(std::string_view key); ///< short keys: their letters in hex
    static std::string MakeUUIDV5(std::string_view key);
};

} // namespace Talvo
