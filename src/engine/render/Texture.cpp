#include "engine/render/Texture.h"

#include "engine/app/App.h"
#include "engine/render/GraphicsDevice.h"
#include "engine/render/TextureDetail.h"
#include "engine/types/Failure.h"

#include <algorithm>

namespace engine {

namespace {

struct CommonTextures {
    Ref<Texture> white;
};

std::int64_t deviceBytes = 0; // outlives the program's modules, as the last textures do

} // namespace

Texture::Texture() = default;

Texture::~Texture()
{
    if (onDevice != 0) {
        GraphicsDevice::FreeTexture(onDevice);
        deviceBytes -= bytes;
    }
}

Ref<Texture> Texture::Create(Pixels pixels, std::string name)
{
    if (GraphicsDevice::IsOpen()) {
        return Create(DevicePixels(std::move(pixels)), std::move(name));
    }
    std::unique_ptr<Texture> texture(new Texture);
    texture->SetName(std::move(name));
    texture->width = pixels.width;
    texture->height = pixels.height;
    texture->pixels = std::move(pixels);
    return KeepAsset(std::move(texture));
}

Ref<Texture> Texture::Create(const DevicePixels& pixels, std::string name)
{
    std::unique_ptr<Texture> texture(new Texture);
    texture->SetName(std::move(name));
    texture->width = pixels.Width();
    texture->height = pixels.Height();
    texture->Replace(pixels);
    return KeepAsset(std::move(texture));
}

void Texture::Replace(const DevicePixels& pixels)
{
    if (!pixels.IsEmpty()) {
        Hold(GraphicsDevice::MakeTexture(pixels), pixels.Finest(), static_cast<int>(pixels.Levels().size()));
    }
}

void Texture::Shrink(int level)
{
    const int count = DevicePixels::MostLevels - level;
    Hold(GraphicsDevice::CopyLevels(onDevice, level - finest, count, width >> level, height >> level), level, count);
}

void Texture::Hold(unsigned made, int level, int levelCount)
{
    if (made == 0) {
        return; // what there was stays
    }
    if (onDevice != 0) {
        GraphicsDevice::FreeTexture(onDevice);
    }
    onDevice = made;
    finest = level;
    deviceBytes -= std::exchange(bytes, 0);
    for (int i = level; i < level + levelCount; ++i) {
        bytes += std::int64_t { std::max(width >> i, 1) } * std::max(height >> i, 1) * 4;
    }
    deviceBytes += bytes;
}

Ref<Texture> Texture::CreateClear(int width, int height, std::string name)
{
    Pixels clear { width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4) };
    return GraphicsDevice::IsOpen() ? Create(DevicePixels::Alone(std::move(clear)), std::move(name))
                                    : Create(std::move(clear), std::move(name));
}

Ref<Texture> Texture::FromFile(std::span<const std::uint8_t> file, std::string name)
{
    Pixels pixels = Pixels::Decode(file, name);
    return Create(std::move(pixels), std::move(name));
}

const Ref<Texture>& Texture::White()
{
    Ref<Texture>& white = PerRun<CommonTextures>().white;
    if (!white) {
        white = Create({ 4, 4, std::vector<std::uint8_t>(4 * 4 * 4, 255) }, "white");
    }
    return white;
}

void Texture::Update(int x, int y, const Pixels& part)
{
    if (x < 0 || y < 0 || x + part.width > width || y + part.height > height) {
        throw ArgumentOutOfRange("The part reaches beyond the texture '" + Name() + "'", "part");
    }
    if (onDevice != 0) {
        GraphicsDevice::UpdateTexture(onDevice, x, y, part);
        return;
    }
    const std::ptrdiff_t row = static_cast<std::ptrdiff_t>(part.width) * 4;
    for (int i = 0; i < part.height && !pixels.IsEmpty(); ++i) {
        std::copy_n(part.rgba.begin() + i * row, row,
            pixels.rgba.begin() + (static_cast<std::ptrdiff_t>(y + i) * width + x) * 4);
    }
}

std::int64_t Texture::DeviceBytes()
{
    return deviceBytes;
}

Pixels Texture::Read() const
{
    if (finest > 0) {
        return detail->ReadFile();
    }
    return onDevice != 0 ? GraphicsDevice::ReadTexture(onDevice, width, height) : pixels;
}

Ref<Sprite> Sprite::Create(
    const Ref<Texture>& texture, Rect area, Vector2 pivot, float pixelsPerUnit, Vector4 border, std::string name)
{
    auto sprite = std::make_unique<Sprite>();
    sprite->SetName(std::move(name));
    sprite->texture = texture;
    sprite->area = area;
    sprite->pivot = pivot;
    sprite->border = border;
    sprite->pixelsPerUnit = pixelsPerUnit > 0 ? pixelsPerUnit : 100;
    if (texture && texture->Width() > 0 && texture->Height() > 0) {
        const Vector2 whole { static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) };
        sprite->uv = { area.x / whole.x, area.y / whole.y, area.width / whole.x, area.height / whole.y };
    }
    return KeepAsset(std::move(sprite));
}

Ref<Sprite> Sprite::Create(const Ref<Texture>& texture)
{
    if (!texture) {
        return Create(texture, {});
    }
    return Create(texture, { 0, 0, static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) },
        { 0.5f, 0.5f }, 100, {}, texture->Name());
}

Ref<Sprite> Atlas::Find(std::string_view name) const
{
    const auto found = std::find_if(
        sprites.begin(), sprites.end(), [&](const Ref<Sprite>& sprite) { return sprite && sprite->Name() == name; });
    return found == sprites.end() ? Ref<Sprite>() : *found;
}

} // namespace engine
