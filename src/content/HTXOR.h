#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <vector>

namespace vistoro {

/// Scrambles bundles a little, so that common tools don't open them. Doing it twice gives
/// back the original. The packer uses the same keys: "BundleKeys.json" among the shipped
/// settings.
class HTXOR {
public:
    using Bytes = std::vector<std::uint8_t>;

    static std::uint8_t HKey(); ///< for the beginning of a file
    static std::uint8_t TKey(); ///< for its end

    // None for fewer than 20 bytes.
    static std::optional<Bytes> Encrypt(Bytes bytes, std::uint8_t headKey, std::uint8_t tailKey);
    static std::optional<Bytes> Decrypt(Bytes bytes, std::uint8_t headKey, std::uint8_t tailKey)
    {
        return Encrypt(std::move(bytes), headKey, tailKey);
    }
    /// In place, at one end of the bytes. False, and nothing changed, for fewer than 20.
    static bool XORBytes(std::span<std::uint8_t> bytes, bool isHead, std::uint8_t headKey, std::uint8_t tailKey);
};

} // namespace vistoro
