#pragma once

#include "engine/assets/Container.h"
#include "engine/json/Json.h"
#include "engine/render/DevicePixels.h"

#include <atomic>
#include <functional>
#include <memory>
#include <mutex>

namespace engine {

/// The part of a load that needs no main thread: reading, unpacking, decoding.
/// Whoever asks first does it while all others wait for the result, so that a
/// blocking load may come at any time, also in the middle of a quiet one.
class FileWork {
public:
    /// Texture: a picture made ready for the graphics device. FarTexture: the same, a large one without its
    /// largest copy. Blank: a clear pixel in place of a picture.
    enum class Kind { Bytes, Json, Picture, Texture, FarTexture, Blank };

    FileWork(std::shared_ptr<const Container> container, std::string file, Kind kind)
        : container(std::move(container)),
          file(std::move(file)),
          kind(kind)
    {
    }

    void Run(); ///< any thread; never fails
    /// Reads the picture once more, on any thread, also when this work is gone.
    std::function<Pixels()> PictureReader() const;
    bool IsDone() const { return isDone; }

    // The result, for the main thread after `Run`.
    bool HasFailed() const
    {
        return !error.empty() || (kind >= Kind::Picture && picture.IsEmpty() && texture.IsEmpty());
    }
    std::string error; ///< empty for a damaged picture: its decoder has complained already
    std::vector<std::uint8_t> bytes;
    Json json;
    Pixels picture;
    DevicePixels texture;
    std::int64_t PixelCount() const { return texture.IsEmpty() ? picture.Count() : texture.Levels()[0].Count(); }

private:
    void Read();

    std::shared_ptr<const Container> container;
    std::string file;
    Kind kind;
    std::once_flag begun;
    std::atomic<bool> isDone = false;
};

} // namespace engine
