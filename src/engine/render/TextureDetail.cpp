#include "engine/render/TextureDetail.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/Painter.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <limits>
#include <vector>

namespace engine {

namespace {

constexpr int SmallestPicture = 3, SmallestAtlas = 1; // an eighth and half of the width
/// Bytes of all textures: nothing shrinks below that. A level has room beside the clouds and the home screen around it.
constexpr std::int64_t Plenty = 200'000'000;

struct Followed {
    std::vector<Ref<Texture>> textures;
};

/// The largest copy that is seen, as a level, when one pixel of the screen shows so many of the picture. One that is
/// only just too large counts still: the device mixes two neighbours.
int LevelShown(float pixels)
{
    constexpr float JustTooLarge = 0.9f;
    int level = 0;
    for (; level < SmallestPicture && pixels * JustTooLarge >= 2; ++level) {
        pixels /= 2;
    }
    return level;
}

/// The same for what these corners show; without corners, the picture itself.
int LevelShown(const Texture& texture, std::span<const Vertex> corners)
{
    if (corners.empty()) {
        return 0;
    }
    float closest = std::numeric_limits<float>::max(); // of the picture's pixels on one of the screen
    for (std::size_t i = 0; i + 3 < corners.size(); i += 4) {
        const Vertex &low = corners[i], &high = corners[i + 2];
        const float width = std::hypot(corners[i + 3].x - low.x, corners[i + 3].y - low.y),
                    height = std::hypot(corners[i + 1].x - low.x, corners[i + 1].y - low.y);
        closest = std::min({ closest, std::abs(high.u - low.u) * static_cast<float>(texture.Width()) / width,
            std::abs(high.v - low.v) * static_cast<float>(texture.Height()) / height });
    }
    return LevelShown(closest);
}

} // namespace

/// The picture on its way from the file.
struct TextureDetail::Reading {
    std::atomic<bool> isDone = false;
    DevicePixels pixels; // none when it is damaged
};

void TextureDetail::Follow(const Ref<Texture>& texture, Kind kind, std::function<Pixels()> read)
{
    if (texture->onDevice == 0 || std::int64_t { texture->Width() } * texture->Height() < LeastPixels) {
        return;
    }
    texture->detail.reset(new TextureDetail(kind, std::move(read)));
    texture->detail->needed = texture->detail->Smallest();
    texture->detail->lastNeeded = Clock::UnscaledTime();
    PerRun<Followed>().textures.push_back(texture);
}

int TextureDetail::Smallest() const
{
    return kind == Kind::Atlas ? SmallestAtlas : SmallestPicture;
}

TextureDetail::~TextureDetail()
{
    if (arriving.onDevice != 0) {
        GraphicsDevice::FreeTexture(arriving.onDevice);
    }
}

Pixels TextureDetail::ReadFile() const
{
    Pixels pixels;
    App::Guard([&] { pixels = read(); });
    return pixels;
}

bool TextureDetail::Prepare(const Ref<Texture>& texture)
{
    if (!texture || !texture->detail || texture->detail->kind == Kind::Picture) {
        return true;
    }
    TextureDetail& detail = *texture->detail;
    detail.needed = 0; // which also lets it stay for a while
    detail.Settle(*texture);
    return texture->finest == 0 || detail.isDamaged;
}

void TextureDetail::Show(const Ref<Texture>& texture, std::span<const Vertex> corners)
{
    TextureDetail* detail = texture->detail.get();
    if (detail != nullptr && detail->needed > 0) {
        detail->needed = detail->kind == Kind::Atlas ? 0 : std::min(detail->needed, LevelShown(*texture, corners));
    }
}

void TextureDetail::Expect(const Ref<Texture>& texture, float pixels)
{
    if (texture && texture->detail) {
        texture->detail->needed = std::min(texture->detail->needed, LevelShown(pixels));
    }
}

void TextureDetail::SettleAll()
{
    std::vector<Ref<Texture>>& textures = PerRun<Followed>().textures;
    std::erase_if(textures, [](const Ref<Texture>& texture) { return !texture; });
    for (const Ref<Texture>& texture : textures) {
        texture->detail->Settle(*texture);
    }
    if (Texture::DeviceBytes() > Plenty) {
        MakeRoom(textures);
    }
}

void TextureDetail::MakeRoom(std::span<const Ref<Texture>> textures)
{
    constexpr double Patience = 1; // seconds: what was loaded is shown soon, and who looks around comes back
    const auto worth = [](const Texture& texture) { return std::pair(texture.finest, texture.detail->lastNeeded); };
    Texture* least = nullptr;
    for (const Ref<Texture>& texture : textures) {
        const TextureDetail& detail = *texture->detail;
        const bool isSpare = detail.lastNeeded < Clock::UnscaledTime() && detail.reading == nullptr
            && texture->finest < detail.Smallest();
        if (isSpare && (least == nullptr || worth(*texture) < worth(*least))) {
            least = texture.Get();
        }
    }
    if (least != nullptr && Clock::UnscaledTime() - least->detail->lastNeeded > Patience) {
        least->Shrink(least->finest + 1);
    }
}

void TextureDetail::FinishReading()
{
    for (const Ref<Texture>& texture : PerRun<Followed>().textures) {
        if (texture && texture->detail->reading != nullptr) {
            texture->detail->reading->isDone.wait(false);
            texture->detail->HandOver(*texture, true);
        }
    }
}

void TextureDetail::Settle(Texture& texture)
{
    const int level = std::exchange(needed, Smallest());
    if (level <= texture.finest) {
        lastNeeded = Clock::UnscaledTime();
    }
    if (reading != nullptr) {
        if (reading->isDone) {
            HandOver(texture, false);
        }
    } else if (level < texture.finest && !isDamaged) {
        StartReading(level);
    }
}

void TextureDetail::StartReading(int level)
{
    reading = std::make_shared<Reading>();
    ThreadPool::Run([result = reading, read = read, level] {
        try {
            result->pixels = DevicePixels(read(), level);
        } catch (...) {
            Log::Exception(std::current_exception());
        }
        result->isDone = true;
        result->isDone.notify_all();
    });
}

void TextureDetail::HandOver(Texture& texture, bool atOnce)
{
    constexpr int PixelsAtOnce = 256 * 1024;
    const std::vector<Pixels>& levels = reading->pixels.Levels();
    if (!levels.empty() && arriving.onDevice == 0) {
        if (!atOnce && !GraphicsDevice::HasTimeFor(levels[0].Count())) {
            return; // some drivers take as long to make room for it as to fill it
        }
        arriving.onDevice = GraphicsDevice::MakeTexture(reading->pixels, false);
    }
    while (arriving.onDevice != 0 && arriving.level < levels.size()) {
        const Pixels& level = levels[arriving.level];
        const int rows = std::min(std::max(PixelsAtOnce / level.width, 1), level.height - arriving.row);
        if (!atOnce && !GraphicsDevice::HasTimeFor(std::int64_t { rows } * level.width)) {
            return;
        }
        GraphicsDevice::FillRows(arriving.onDevice, level, static_cast<int>(arriving.level), arriving.row, rows);
        arriving.row += rows;
        if (arriving.row == level.height) {
            ++arriving.level;
            arriving.row = 0;
        }
    }
    isDamaged = arriving.onDevice == 0;
    texture.Hold(std::exchange(arriving, {}).onDevice, reading->pixels.Finest(), static_cast<int>(levels.size()));
    ThreadPool::Run([read = std::exchange(reading, nullptr)] {}); // giving back the memory takes a while
}

} // namespace engine
