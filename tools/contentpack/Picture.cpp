#include "contentpack/Picture.h"

#include "MakerVersions.h"
#include "engine/render/PackedPixels.h"
#include "engine/types/Failure.h"

#include <librsvg/rsvg.h>

#include <cmath>
#include <memory>

namespace contentpack {

namespace {

constexpr double LargestSide = 8188; // pixels; with its edges the most that the game accepts

struct Unref {
    void operator()(RsvgHandle* handle) const { g_object_unref(handle); }
    void operator()(cairo_surface_t* surface) const { cairo_surface_destroy(surface); }
    void operator()(cairo_t* context) const { cairo_destroy(context); }
};

[[noreturn]] void Fail(const std::string& source, GError* error, const char* reason)
{
    const std::string text = error == nullptr ? reason : error->message;
    g_clear_error(&error);
    throw engine::FormatFailure(source + ": " + text);
}

struct Document {
    std::unique_ptr<RsvgHandle, Unref> handle;
    double width = 0, height = 0;
};

Document Open(std::span<const std::uint8_t> svg, const std::string& source)
{
    GError* error = nullptr;
    Document document { std::unique_ptr<RsvgHandle, Unref>(rsvg_handle_new_from_data(svg.data(), svg.size(), &error)) };
    if (document.handle == nullptr) {
        Fail(source, error, "this is no SVG");
    }
    if (!rsvg_handle_get_intrinsic_size_in_pixels(document.handle.get(), &document.width, &document.height)) {
        Fail(source, nullptr, "the picture has no size: give the <svg> a width and a height without unit");
    }
    return document;
}

/// From the library's pixels, multiplied by their alpha, to plain ones.
engine::Pixels ToPixels(cairo_surface_t* surface)
{
    cairo_surface_flush(surface);
    engine::Pixels pixels { cairo_image_surface_get_width(surface), cairo_image_surface_get_height(surface), {} };
    pixels.rgba.resize(static_cast<std::size_t>(pixels.width) * pixels.height * 4);
    const int stride = cairo_image_surface_get_stride(surface);
    const std::uint8_t* data = cairo_image_surface_get_data(surface);
    std::uint8_t* out = pixels.rgba.data();
    for (int y = 0; y < pixels.height; ++y) {
        const auto* row = reinterpret_cast<const std::uint32_t*>(data + std::ptrdiff_t { y } * stride);
        for (int x = 0; x < pixels.width; ++x, out += 4) {
            const std::uint32_t alpha = row[x] >> 24;
            if (alpha == 0) {
                continue;
            }
            const auto plain = [&](int shift) {
                return static_cast<std::uint8_t>(((row[x] >> shift & 0xff) * 255 + alpha / 2) / alpha);
            };
            out[0] = plain(16);
            out[1] = plain(8);
            out[2] = plain(0);
            out[3] = static_cast<std::uint8_t>(alpha);
        }
    }
    return pixels;
}

bool IsSvg(const Bytes& file)
{
    return !file.empty() && (file[0] == '<' || file[0] == 0xef); // possibly with a byte order mark
}

} // namespace

engine::Pixels DrawSvg(
    std::span<const std::uint8_t> svg, double scale, const std::string& source, const std::string& part)
{
    const Document document = Open(svg, source);
    const double width = std::ceil(document.width * scale - 0.001), height = std::ceil(document.height * scale - 0.001);
    if (width < 1 || height < 1 || width > LargestSide || height > LargestSide) {
        Fail(source, nullptr, "the picture must be between 1 and 8188 pixels wide and high");
    }
    const std::unique_ptr<cairo_surface_t, Unref> surface(
        cairo_image_surface_create(CAIRO_FORMAT_ARGB32, static_cast<int>(width), static_cast<int>(height)));
    const std::unique_ptr<cairo_t, Unref> context(cairo_create(surface.get()));
    const RsvgRectangle area { 0, 0, width, height };
    GError* error = nullptr;
    const bool isDrawn = part.empty()
        ? rsvg_handle_render_document(document.handle.get(), context.get(), &area, &error)
        : rsvg_handle_render_layer(document.handle.get(), context.get(), part.c_str(), &area, &error);
    if (!isDrawn) {
        Fail(source, error, "the picture cannot be drawn");
    }
    return ToPixels(surface.get());
}

std::vector<engine::Rect> MeasureSvg(
    std::span<const std::uint8_t> svg, const std::vector<std::string>& parts, const std::string& source)
{
    const Document document = Open(svg, source);
    const RsvgRectangle area { 0, 0, document.width, document.height };
    std::vector<engine::Rect> measured;
    for (const std::string& part : parts) {
        RsvgRectangle ink {}, shape {};
        GError* error = nullptr;
        if (!rsvg_handle_get_geometry_for_layer(document.handle.get(), part.c_str(), &area, &ink, &shape, &error)) {
            Fail(source, error, "the picture cannot be measured");
        }
        measured.push_back({ static_cast<float>(ink.x), static_cast<float>(ink.y), static_cast<float>(ink.width),
            static_cast<float>(ink.height) });
    }
    return measured;
}

engine::Pixels MakePicture(const Cache& cache, const Bytes& file, double scale, const std::string& source)
{
    if (!IsSvg(file)) {
        engine::Pixels pixels = engine::Pixels::Decode(file, source);
        if (pixels.IsEmpty()) {
            throw engine::FormatFailure(source + ": this is neither SVG nor PNG nor JPEG");
        }
        return pixels;
    }
    const Key key = Key("svg").Add(PictureVersion).Add(std::to_string(scale)).Add(file);
    const Bytes drawn = cache.Get(key, [&] { return engine::PackedPixels::Pack(DrawSvg(file, scale, source)); });
    return engine::Pixels::Decode(drawn, source);
}

} // namespace contentpack
