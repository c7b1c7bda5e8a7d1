#include "engine/render/GraphicsDevice.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/types/Failure.h"

#include <SDL.h>
#define GL_GLEXT_PROTOTYPES
#include <SDL_opengl.h>

#include <algorithm>
#include <cstddef>

namespace engine {

namespace {

constexpr const char* VertexShader = R"(#version 120
attribute vec2 place;
attribute vec4 color;
attribute vec2 texturePlace;
uniform vec2 screen;
varying vec4 tint;
varying vec2 where, pixel;
void main()
{
    gl_Position = vec4(place / screen * 2.0 - 1.0, 0.0, 1.0);
    tint = vec4(color.rgb * color.a, color.a);
    where = texturePlace;
    pixel = place;
})";

constexpr const char* PixelShader = R"(#version 120
uniform sampler2D picture;
uniform float gray;
uniform vec4 edges, edgeWidths; // left, bottom, right, top
varying vec4 tint;
varying vec2 where, pixel;
void main()
{
    vec4 color = texture2D(picture, where);
    float tone = dot(color.rgb, vec3(0.299, 0.587, 0.114));
    vec4 depth = clamp(vec4(pixel - edges.xy, edges.zw - pixel) / edgeWidths, 0.0, 1.0);
    float shown = min(min(depth.x, depth.y), min(depth.z, depth.w));
    gl_FragColor = vec4(mix(color.rgb, vec3(tone), gray), color.a) * tint * shown;
})";

struct DeviceState {
    ~DeviceState()
    {
        if (context != nullptr) {
            SDL_GL_DeleteContext(context); // with all that it holds
        }
    }

    SDL_Window* window = nullptr; // outlives the device
    SDL_GLContext context = nullptr; // owned
    unsigned program = 0, corners = 0, indices = 0;
    int screenPlace = 0, grayPlace = 0, edgesPlace = 0, edgeWidthsPlace = 0;
    int textureChanges = 0;
    std::int64_t frame = 0, pixelsThisFrame = 0; // made into textures in this frame
};

unsigned MakeShader(GLenum kind, const char* text)
{
    const unsigned shader = glCreateShader(kind);
    glShaderSource(shader, 1, &text, nullptr);
    glCompileShader(shader);
    return shader;
}

unsigned MakeProgram()
{
    const unsigned program = glCreateProgram();
    for (const unsigned shader :
        { MakeShader(GL_VERTEX_SHADER, VertexShader), MakeShader(GL_FRAGMENT_SHADER, PixelShader) }) {
        glAttachShader(program, shader);
        glDeleteShader(shader);
    }
    glBindAttribLocation(program, 0, "place");
    glBindAttribLocation(program, 1, "color");
    glBindAttribLocation(program, 2, "texturePlace");
    glLinkProgram(program);
    int isLinked = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &isLinked);
    if (isLinked == 0) {
        char text[512] = "";
        glGetProgramInfoLog(program, sizeof(text), nullptr, text);
        throw InvalidOperation(std::string("The graphics driver refuses the shader: ") + text);
    }
    return program;
}

/// Where each part of a `Vertex` lies in the buffer of corners.
void DescribeCorners()
{
    const auto describe = [](unsigned place, int count, GLenum type, GLboolean isFraction, std::size_t offset) {
        glEnableVertexAttribArray(place);
        glVertexAttribPointer(
            place, count, type, isFraction, sizeof(Vertex), reinterpret_cast<const void*>(offset)); // NOLINT
    };
    describe(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, x));
    describe(1, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, r));
    describe(2, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, u));
}

void RemovePremultiplication(std::vector<std::uint8_t>& rgba)
{
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
        const int alpha = rgba[i + 3];
        if (alpha != 0 && alpha != 255) {
            for (std::size_t k = i; k < i + 3; ++k) {
                rgba[k] = static_cast<std::uint8_t>(std::min((rgba[k] * 255 + alpha / 2) / alpha, 255));
            }
        }
    }
}

/// Draws into a texture, as long as it lives.
class TextureTarget {
public:
    explicit TextureTarget(unsigned texture, int level = 0)
    {
        glGenFramebuffers(1, &frame);
        glBindFramebuffer(GL_FRAMEBUFFER, frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, level);
    }
    ~TextureTarget()
    {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glDeleteFramebuffers(1, &frame);
    }
    TextureTarget(const TextureTarget&) = delete;
    TextureTarget& operator=(const TextureTarget&) = delete;

    /// Rows in the order of the memory behind the texture.
    static Pixels Read(int width, int height)
    {
        Pixels pixels { width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(width) * height * 4) };
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.rgba.data());
        return pixels;
    }

private:
    unsigned frame = 0;
};

void FlipRows(Pixels& pixels)
{
    const std::ptrdiff_t row = static_cast<std::ptrdiff_t>(pixels.width) * 4;
    for (int y = 0; y < pixels.height / 2; ++y) {
        const auto upper = pixels.rgba.begin() + y * row;
        std::swap_ranges(upper, upper + row, pixels.rgba.begin() + (pixels.height - 1 - y) * row);
    }
}

/// It is bound afterwards.
unsigned NewTexture(int levels)
{
    ++PerRun<DeviceState>().textureChanges;
    unsigned texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, levels - 1);
    return texture;
}

/// A hard side lies far away: what ends there, the clip cuts off.
void SetEdges(const DeviceState& state, const SoftEdges& edges)
{
    constexpr float Far = 1e6f;
    const auto& [left, bottom, right, top] = edges.widths;
    glUniform4f(state.edgesPlace, left > 0 ? edges.area.x : -Far, bottom > 0 ? edges.area.y : -Far,
        right > 0 ? edges.area.Right() : Far, top > 0 ? edges.area.Top() : Far);
    const auto width = [](float value) { return value > 0 ? value : 1; };
    glUniform4f(state.edgeWidthsPlace, width(left), width(bottom), width(right), width(top));
}

void DrawBatches(const DeviceState& state, const PixelArea& screen, std::span<const Vertex> corners,
    std::span<const unsigned> indices, std::span<const DrawBatch> batches)
{
    glDisable(GL_SCISSOR_TEST);
    const Color& background = App::Current().Options().background;
    glClearColor(background.r, background.g, background.b, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glViewport(screen.x, screen.y, screen.width, screen.height);
    glUniform2f(state.screenPlace, static_cast<float>(screen.width), static_cast<float>(screen.height));
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size_bytes()), corners.data(), GL_STREAM_DRAW);
    glBufferData(
        GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size_bytes()), indices.data(), GL_STREAM_DRAW);
    glEnable(GL_SCISSOR_TEST); // graphics end at the bars, too
    for (const DrawBatch& batch : batches) {
        const PixelArea clip = batch.clip.value_or(PixelArea { 0, 0, screen.width, screen.height });
        if (clip.width <= 0 || clip.height <= 0) {
            continue;
        }
        glScissor(screen.x + clip.x, screen.y + clip.y, clip.width, clip.height);
        glUniform1f(state.grayPlace, batch.gray);
        SetEdges(state, batch.edges);
        glBindTexture(GL_TEXTURE_2D, batch.texture);
        glDrawElements(GL_TRIANGLES, batch.indexCount, GL_UNSIGNED_INT,
            reinterpret_cast<const void*>(batch.firstIndex * sizeof(unsigned))); // NOLINT
    }
}

} // namespace

void GraphicsDevice::Open(SDL_Window* window, int refreshesPerFrame)
{
    DeviceState& state = PerRun<DeviceState>();
    state.window = window;
    state.context = SDL_GL_CreateContext(window);
    if (state.context == nullptr) {
        throw InvalidOperation(std::string("Nothing can be drawn: ") + SDL_GetError());
    }
    SDL_GL_SetSwapInterval(refreshesPerFrame);
    state.program = MakeProgram();
    glUseProgram(state.program);
    state.screenPlace = glGetUniformLocation(state.program, "screen");
    state.grayPlace = glGetUniformLocation(state.program, "gray");
    state.edgesPlace = glGetUniformLocation(state.program, "edges");
    state.edgeWidthsPlace = glGetUniformLocation(state.program, "edgeWidths");
    glGenBuffers(1, &state.corners);
    glGenBuffers(1, &state.indices);
    glBindBuffer(GL_ARRAY_BUFFER, state.corners);
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.indices);
    DescribeCorners();
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
}

bool GraphicsDevice::IsOpen()
{
    return PerRun<DeviceState>().context != nullptr;
}

void GraphicsDevice::Show()
{
    SDL_GL_SwapWindow(PerRun<DeviceState>().window);
    if (!App::Current().Options().hasWindow) {
        glFinish(); // no display holds back a program that runs ahead
    }
}

unsigned GraphicsDevice::MakeTexture(const DevicePixels& pixels, bool isFilled)
{
    const std::vector<Pixels>& levels = pixels.Levels();
    int largest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &largest);
    if (levels.empty() || levels[0].width > largest || levels[0].height > largest) {
        Log::Error("A texture is larger than the graphics device allows");
        return 0;
    }
    const unsigned texture = NewTexture(static_cast<int>(levels.size()));
    for (std::size_t i = 0; i < levels.size(); ++i) {
        glTexImage2D(GL_TEXTURE_2D, static_cast<int>(i), GL_RGBA8, levels[i].width, levels[i].height, 0, GL_RGBA,
            GL_UNSIGNED_BYTE, isFilled ? levels[i].rgba.data() : nullptr);
    }
    return texture;
}

void GraphicsDevice::FillRows(unsigned texture, const Pixels& pixels, int level, int firstRow, int count)
{
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexSubImage2D(GL_TEXTURE_2D, level, 0, firstRow, pixels.width, count, GL_RGBA, GL_UNSIGNED_BYTE,
        &pixels.rgba[static_cast<std::size_t>(firstRow) * pixels.width * 4]);
}

unsigned GraphicsDevice::CopyLevels(unsigned texture, int first, int count, int width, int height)
{
    const unsigned copy = NewTexture(count);
    for (int i = 0; i < count; ++i) {
        const TextureTarget source(texture, first + i);
        glCopyTexImage2D(
            GL_TEXTURE_2D, i, GL_RGBA8, 0, 0, std::max(width >> i, 1), std::max(height >> i, 1), 0); // the bound one
    }
    return copy;
}

bool GraphicsDevice::HasTimeFor(std::int64_t pixels)
{
    constexpr std::int64_t PixelsPerFrame = 1024 * 1024;
    DeviceState& state = PerRun<DeviceState>();
    if (state.frame != Clock::Frame()) {
        state.frame = Clock::Frame();
        state.pixelsThisFrame = 0;
    }
    if (state.pixelsThisFrame > 0 && state.pixelsThisFrame + pixels > PixelsPerFrame) {
        return false;
    }
    state.pixelsThisFrame += pixels;
    return true;
}

void GraphicsDevice::UpdateTexture(unsigned texture, int x, int y, Pixels part)
{
    ++PerRun<DeviceState>().textureChanges;
    DevicePixels::MultiplyByAlpha(part);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, part.width, part.height, GL_RGBA, GL_UNSIGNED_BYTE, part.rgba.data());
    // What changes in play cannot pay for new smaller copies each time.
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
}

Pixels GraphicsDevice::ReadTexture(unsigned texture, int width, int height)
{
    const TextureTarget target(texture);
    Pixels pixels = TextureTarget::Read(width, height);
    RemovePremultiplication(pixels.rgba);
    return pixels;
}

void GraphicsDevice::FreeTexture(unsigned texture)
{
    glDeleteTextures(1, &texture);
}

int GraphicsDevice::TextureChanges()
{
    return PerRun<DeviceState>().textureChanges;
}

void GraphicsDevice::Draw(const PixelArea& screen, std::span<const Vertex> corners, std::span<const unsigned> indices,
    std::span<const DrawBatch> batches)
{
    DrawBatches(PerRun<DeviceState>(), screen, corners, indices, batches);
    glFlush(); // the driver's thread begins now, and not when the window shows the frame
}

Pixels GraphicsDevice::DrawToPixels(int width, int height, std::span<const Vertex> corners,
    std::span<const unsigned> indices, std::span<const DrawBatch> batches)
{
    unsigned texture = 0;
    glGenTextures(1, &texture);
    glBindTexture(GL_TEXTURE_2D, texture);
    glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    Pixels pixels;
    {
        const TextureTarget target(texture);
        DrawBatches(PerRun<DeviceState>(), { 0, 0, width, height }, corners, indices, batches);
        pixels = TextureTarget::Read(width, height);
    }
    glDeleteTextures(1, &texture);
    FlipRows(pixels);
    return pixels;
}

} // namespace engine
