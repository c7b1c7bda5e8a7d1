#include "engine/net/UrlText.h"

#include "engine/types/Format.h"

namespace engine {

std::string EscapeUrl(std::string_view text)
{
    constexpr std::string_view Plain = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789*-._";
    std::string escaped;
    for (const char c : text) {
        if (Plain.find(c) != Plain.npos) {
            escaped += c;
        } else {
            escaped += Format("%{:02X}", static_cast<unsigned char>(c));
        }
    }
    return escaped;
}

} // namespace engine
