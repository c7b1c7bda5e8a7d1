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

constexpr int SmallestPicture = 3, SmallestAtlas = 2; // an eighth and a quarter of the width
/// Pictures are moved over all the time, while an atlas comes back with the screen that it belongs to.
constexpr double PicturePatience = 2, AtlasPatience = 10, NoPatience = 1;

struct Followed {
    std::vector<Ref<Texture>> textures;
    double mustMakeRoomUntil = 0;
};

/// The largest copy that these corners show, as a level; without corners, the picture itself. One that is only just too
/// large counts still: the device mixes two neighbours.
int LevelShown(const Texture& texture, std::span<const Vertex> corners)
{
    constexpr float JustTooLarge = 0.9f;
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
    int level = 0;
    for (; level < SmallestPicture && closest * JustTooLarge >= 2; ++level) {
        closest /= 2;
    }
    return level;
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

double TextureDetail::Patience() const
{
    if (Clock::UnscaledTime() < PerRun<Followed>().mustMakeRoomUntil) {
        return NoPatience;
    }
    return kind == Kind::Atlas ? AtlasPatience : PicturePatience;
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

void TextureDetail::SettleAll()
{
    std::vector<Ref<Texture>>& textures = PerRun<Followed>().textures;
    std::erase_if(textures, [](const Ref<Texture>& texture) { return !texture; });
    for (const Ref<Texture>& texture : textures) {
        texture->detail->Settle(*texture);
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

void TextureDetail::MakeRoom()
{
    constexpr double LongEnough = 2; // seconds: the new screen has shown by then what it needs
    PerRun<Followed>().mustMakeRoomUntil = Clock::UnscaledTime() + LongEnough;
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
    } else if (level > texture.finest && Clock::UnscaledTime() - lastNeeded > Patience()) {
        texture.Shrink(level);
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
