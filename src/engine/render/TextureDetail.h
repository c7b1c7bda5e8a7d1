#pragma once

#include "engine/render/Texture.h"

#include <functional>
#include <memory>
#include <span>

namespace engine {

struct Vertex;

/// How much of a large picture the graphics device holds: no more than the screen has shown, so that
/// a level doesn't fill its memory together with all that lies hidden below. When memory gets scarce,
/// pictures that are seen from afar, or not at all, give back their largest copies. When they are
/// needed, they are read again beside the frames; for a few of these a smaller copy stands in.
///
/// For textures from files, see `AssetShelf`.
class TextureDetail {
public:
    enum class Kind {
        Picture, ///< shown as a whole: what one sees of it depends on the distance
        Atlas, ///< of many sprites: either some of them are seen, or none
    };

    /// Begins to care for a texture. `read` gives its picture once more, on any thread.
    static void Follow(const Ref<Texture>& texture, Kind kind, std::function<Pixels()> read);
    /// Of the pictures that are worth the care.
    static constexpr std::int64_t LeastPixels = 512 * 1024;

    /// Somebody will draw this texture soon. False as long as that would look blurred; a picture that is
    /// shown as a whole never waits, since nobody knows from how near it will be seen.
    static bool Prepare(const Ref<Texture>& texture);
    /// It is drawn in this frame, with corners as for `Painter::Quads`.
    static void Show(const Ref<Texture>& texture, std::span<const Vertex> corners);
    /// A picture comes into sight soon. One pixel of the screen will show so many of its own.
    static void Expect(const Ref<Texture>& texture, float pixels);
    static void SettleAll(); ///< all that a frame shows is known
    static void FinishReading(); ///< blocks, for pictures of the screen

    ~TextureDetail();
    Pixels ReadFile() const; ///< none when that fails

private:
    struct Reading;

    struct Arriving {
        unsigned onDevice = 0;
        std::size_t level = 0;
        int row = 0;
    };

    TextureDetail(Kind kind, std::function<Pixels()> read) : kind(kind), read(std::move(read)) { }
    void Settle(Texture& texture);
    /// What was out of sight the longest gives back its largest copy, whole pictures first.
    static void MakeRoom(std::span<const Ref<Texture>> textures);
    void StartReading(int level);
    /// Hands the picture over, row by row: all of a large one at once would hold up a frame.
    void HandOver(Texture& texture, bool atOnce);
    int Smallest() const; ///< the level that always stays

    Kind kind;
    std::function<Pixels()> read;
    int needed = 0; // the largest copy that this frame shows, as a level
    double lastNeeded = 0; // when it was all needed that the device holds
    std::shared_ptr<Reading> reading;
    Arriving arriving; // what was read, in part
    bool isDamaged = false; // it stays as it is
};

} // namespace engine
