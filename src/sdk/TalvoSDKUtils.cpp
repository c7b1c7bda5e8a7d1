#include "sdk/TalvoSDKUtils.h"

#include <charconv>

namespace Talvo {

engine::Color TalvoSDKUtils::HexToColor(std::string_view text)
{
    if (text.starts_with('#')) {
        text.remove_prefix(1);
    }
    if (text.size() < 6) {
        return { 0, 0, 0, 0 };
    }
    const auto channel = [text](std::size_t at) {
        int value = 0;
        std::from_chars(text.data() + at, text.data() + at + 2, value, 16);
        return static_cast<float>(value) / 255;
    };
    return { channel(0), channel(2), channel(4), text.size() >= 8 ? channel(6) : 1 };
}

} // namespace Talvo
