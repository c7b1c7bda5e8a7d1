#include "content/HTXOR.h"

#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/json/Json.h"

namespace vistoro {

namespace {

constexpr std::size_t ShortestFile = 20;

struct Keys {
    Keys()
    {
        if (const auto text = engine::Assets::PackagedText("BundleKeys.json")) {
            const engine::Json keys = engine::Json::Parse(*text);
            head = static_cast<std::uint8_t>(keys["HKey"].ToInteger());
            tail = static_cast<std::uint8_t>(keys["TKey"].ToInteger());
        }
    }
    std::uint8_t head = 0, tail = 0;
};

} // namespace

std::uint8_t HTXOR::HKey()
{
    return engine::PerRun<Keys>().head;
}
std::uint8_t HTXOR::TKey()
{
    return engine::PerRun<Keys>().tail;
}

std::optional<HTXOR::Bytes> HTXOR::Encrypt(Bytes bytes, std::uint8_t headKey, std::uint8_t tailKey)
{
    return XORBytes(bytes, true, headKey, tailKey) ? std::optional(std::move(bytes)) : std::nullopt;
}

bool HTXOR::XORBytes(std::span<std::uint8_t> bytes, bool isHead, std::uint8_t headKey, std::uint8_t tailKey)
{
    if (bytes.size() < ShortestFile) {
        return false;
    }
    if (isHead) {
        for (const std::size_t place : { 0, 3, 8, 9 }) {
            bytes[place] ^= headKey;
        }
    } else {
        for (const std::size_t place : { 1, 4, 5, 9 }) {
            bytes[bytes.size() - place] ^= tailKey;
        }
    }
    return true;
}

} // namespace vistoro
