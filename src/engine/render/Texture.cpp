#include "engine/render/Texture.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/app/Window.h"
#include "engine/render/TextureBackend.h"
#include "engine/types/Failure.h"

#include <SDL.h>

#include <algorithm>

namespace engine {

namespace {

struct DeviceState {
    DeviceState()
    {
        SDL_RendererInfo info {};
        if (Window::Renderer() != nullptr && SDL_GetRendererInfo(Window::Renderer(), &info) == 0) {
            isPremultiplied = (info.flags & SDL_RENDERER_SOFTWARE) == 0;
        }
    }

    bool isPremultiplied = false;
    int generation = 1;
    Ref<Texture> white;
};

std::uint8_t Multiply(int a, int b)
{
    return static_cast<std::uint8_t>((a * b + 127) / 255);
}

/// How the pixels go to the device: grey on request, and multiplied by their alpha.
std::vector<std::uint8_t> ForDevice(std::vector<std::uint8_t> rgba, bool inGray, bool premultiplied)
{
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
        std::uint8_t* pixel = &rgba[i];
        if (inGray) {
            const int tone = (pixel[0] * 77 + pixel[1] * 150 + pixel[2] * 29) >> 8;
            pixel[0] = pixel[1] = pixel[2] = static_cast<std::uint8_t>(tone);
        }
        if (premultiplied) {
            pixel[0] = Multiply(pixel[0], pixel[3]);
            pixel[1] = Multiply(pixel[1], pixel[3]);
            pixel[2] = Multiply(pixel[2], pixel[3]);
        }
    }
    return rgba;
}

void Upload(SDL_Texture* texture, const SDL_Rect& area, const Pixels& pixels, bool inGray)
{
    const bool premultiplied = UsesPremultipliedColors();
    const auto isOpaque = [&] {
        for (std::size_t i = 3; i < pixels.rgba.size(); i += 4) {
            if (pixels.rgba[i] != 255) {
                return false;
            }
        }
        return true;
    };
    if (!inGray && (!premultiplied || isOpaque())) {
        SDL_UpdateTexture(texture, &area, pixels.rgba.data(), area.w * 4);
    } else {
        SDL_UpdateTexture(texture, &area, ForDevice(pixels.rgba, inGray, premultiplied).data(), area.w * 4);
    }
}

SDL_Texture* MakeOnDevice(const Pixels& pixels, bool inGray)
{
    SDL_Texture* texture = SDL_CreateTexture(
        Window::Renderer(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, pixels.width, pixels.height);
    if (texture == nullptr) {
        Log::Error(std::string("A texture does not fit on the drawing device: ") + SDL_GetError());
        return nullptr;
    }
    const SDL_BlendMode over = SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA,
        SDL_BLENDOPERATION_ADD, SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    SDL_SetTextureBlendMode(texture, UsesPremultipliedColors() ? over : SDL_BLENDMODE_BLEND);
    Upload(texture, { 0, 0, pixels.width, pixels.height }, pixels, inGray);
    return texture;
}

} // namespace

bool UsesPremultipliedColors()
{
    return PerRun<DeviceState>().isPremultiplied;
}

void ForgetDeviceTextures()
{
    ++PerRun<DeviceState>().generation;
}

SDL_Texture* Texture::Backend::OnDevice(bool inGray)
{
    if (pixels.IsEmpty() || Window::Renderer() == nullptr) {
        return nullptr;
    }
    const int current = PerRun<DeviceState>().generation;
    if (device != current) {
        Forget();
        device = current;
    }
    SDL_Texture*& texture = inGray ? gray : plain;
    if (texture == nullptr) {
        texture = MakeOnDevice(pixels, inGray);
    }
    return texture;
}

void Texture::Backend::Update(int x, int y, const Pixels& part)
{
    for (int row = 0; row < part.height; ++row) {
        std::copy_n(part.rgba.begin() + static_cast<std::ptrdiff_t>(row) * part.width * 4, part.width * 4,
            pixels.rgba.begin() + (static_cast<std::ptrdiff_t>(y + row) * pixels.width + x) * 4);
    }
    for (SDL_Texture* texture : { plain, gray }) {
        if (texture != nullptr) {
            Upload(texture, { x, y, part.width, part.height }, part, texture == gray);
        }
    }
}

void Texture::Backend::Forget()
{
    for (SDL_Texture** texture : { &plain, &gray }) {
        if (*texture != nullptr) {
            SDL_DestroyTexture(std::exchange(*texture, nullptr));
        }
    }
}

Texture::Texture() : backend(std::make_unique<Backend>()) { }
Texture::~Texture() = default;

Ref<Texture> Texture::Create(Pixels pixels, std::string name)
{
    std::unique_ptr<Texture> texture(new Texture);
    texture->SetName(std::move(name));
    texture->width = pixels.width;
    texture->height = pixels.height;
    texture->backend->pixels = std::move(pixels);
    texture->backend->OnDevice(false); // now, and not in the frame that shows it first
    return KeepAsset(std::move(texture));
}

Ref<Texture> Texture::FromFile(std::span<const std::uint8_t> file, std::string name)
{
    Pixels pixels = Pixels::Decode(file, name);
    return Create(std::move(pixels), std::move(name));
}

const Ref<Texture>& Texture::White()
{
    Ref<Texture>& white = PerRun<DeviceState>().white;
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
    if (!part.IsEmpty()) {
        backend->Update(x, y, part);
    }
}

Pixels Texture::Read() const
{
    return backend->pixels;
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
