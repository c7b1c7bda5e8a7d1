#pragma once

#include "engine/assets/Asset.h"
#include "engine/types/Vector.h"

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

namespace engine {

/// A decoded picture in plain memory: red, green, blue, alpha bytes, rows from
/// the top. Any thread may make one; turning it into a texture is quick.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint8_t> rgba;

    bool IsEmpty() const { return rgba.empty(); }
    std::int64_t Count() const { return std::int64_t { width } * height; }
    /// PNG, JPEG or `PackedPixels`. Empty, with one error line naming `source`, when it is damaged
    /// or larger than 8192 a side.
    static Pixels Decode(std::span<const std::uint8_t> file, std::string_view source);
    /// How many pixels an image file claims to have; its first bytes are enough, but for some JPEGs. 0: no image.
    static std::int64_t CountIn(std::span<const std::uint8_t> file);
    std::vector<std::uint8_t> EncodePng() const;
    std::vector<std::uint8_t> EncodeJpeg(int quality) const;
};

class DevicePixels;
class TextureDetail;

/// A picture that can be drawn. Colours are not premultiplied.
class Texture : public Asset {
public:
    ~Texture() override;

    /// Never fails: empty pixels give a texture of size 0 that draws nothing.
    static Ref<Texture> Create(Pixels pixels, std::string name = {});
    /// The same for a picture that was made ready on another thread; only where there is a graphics device.
    static Ref<Texture> Create(const DevicePixels& pixels, std::string name);
    /// A clear one, to be filled by `Update`. It has no smaller copies, since they would never show what is in it.
    static Ref<Texture> CreateClear(int width, int height, std::string name);
    static Ref<Texture> FromFile(std::span<const std::uint8_t> file, std::string name);
    /// A plain white one, for areas of one colour.
    static const Ref<Texture>& White();

    int Width() const { return width; }
    int Height() const { return height; }
    /// Replaces part of the picture; the rectangle counts from the top left.
    void Update(int x, int y, const Pixels& part);
    /// Brings the picture back from the graphics device, which takes a while.
    Pixels Read() const;
    /// What all textures take of the graphics device's memory, with their smaller copies.
    static std::int64_t DeviceBytes();

private:
    friend class Painter;
    friend class TextureDetail;
    Texture();
    void Replace(const DevicePixels& pixels); ///< the same picture, larger or smaller
    void Shrink(int level); ///< of a picture with all levels: only those from this one on stay
    void Hold(unsigned made, int level, int levelCount);

    int width = 0, height = 0;
    unsigned onDevice = 0; // the graphics device's number for it
    std::int64_t bytes = 0; // there
    int finest = 0; // how often the largest copy there was halved
    std::unique_ptr<TextureDetail> detail; // of a large picture from a file
    Pixels pixels; // only in programs that draw nothing
};

/// A rectangle of a texture, with the point that sits on its object's position.
class Sprite : public Asset {
public:
    /// `area` in pixels from the texture's top left; `pivot` from 0 to 1, from the
    /// lower left; `border` in pixels: left, bottom, right, top that do not stretch.
    static Ref<Sprite> Create(const Ref<Texture>& texture, Rect area, Vector2 pivot = { 0.5f, 0.5f },
        float pixelsPerUnit = 100, Vector4 border = {}, std::string name = {});
    static Ref<Sprite> Create(const Ref<Texture>& texture); ///< all of it

    const Ref<Texture>& GetTexture() const { return texture; }
    const Rect& Area() const { return area; }
    const Vector2& Pivot() const { return pivot; }
    const Vector4& Border() const { return border; }
    float PixelsPerUnit() const { return pixelsPerUnit; }
    Vector2 Size() const { return area.Size() / pixelsPerUnit; } ///< in world units
    /// Texture coordinates from 0 to 1: x, y is the top left.
    const Rect& Uv() const { return uv; }

private:
    Ref<Texture> texture;
    Rect area, uv;
    Vector2 pivot;
    Vector4 border;
    float pixelsPerUnit = 100;
};

/// Sprites by name, all cut from a few textures.
class Atlas : public Asset {
public:
    void Add(const Ref<Sprite>& sprite) { sprites.push_back(sprite); }
    Ref<Sprite> Find(std::string_view name) const;
    const std::vector<Ref<Sprite>>& Sprites() const { return sprites; }

private:
    std::vector<Ref<Sprite>> sprites;
};

} // namespace engine
