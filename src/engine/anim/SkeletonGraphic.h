#pragma once

#include "engine/anim/SkeletonData.h"
#include "engine/types/Callback.h"
#include "engine/ui/Graphic.h"

#include <optional>

namespace engine {

/// An animation that a skeleton plays on one of its tracks.
class SkeletonTrack {
public:
    const std::string& Animation() const { return animation; }
    bool Loops() const { return loops; }

    /// At the end of every loop; never once another animation has taken its place.
    Event<> ended;

private:
    friend class SkeletonGraphic;
    std::string animation;
    bool loops = false;
    float time = 0;
    double lastMoment = 0; ///< on the game's clock
    bool hasEnded = false; ///< the last pose stays
};

/// A figure of pictures on bones in a view. It stands on its rectangle's pivot, one unit
/// of its data for one of the canvas.
class SkeletonGraphic : public Graphic {
public:
    static void Describe(Type<SkeletonGraphic>& type);

    // What the figure begins with. A change shows from the next `Initialize` on.
    void SetInitialSkin(std::string name) { initialSkin = std::move(name); }
    void SetInitialFlip(bool x, bool y) { initialFlipX = x, initialFlipY = y; }
    /// Takes over skin and flips, and forgets all that plays.
    void Initialize();

    /// Plays an animation from its start, in place of what the track plays. Higher tracks
    /// come on top of lower ones. An unknown name costs an error line and rests.
    std::shared_ptr<SkeletonTrack> Play(int track, const std::string& animation, bool loops);
    /// Ends all animations and stands at rest, at once.
    void ClearTracks();

    struct BonePlace {
        Vector2 position; ///< canvas units from the graphic's pivot
        float rotation = 0; ///< degrees
        Vector2 scale { 1, 1 };
    };
    /// Where a bone is in the present pose.
    std::optional<BonePlace> FindBone(const std::string& name) const;
    bool IsFlippedX() const { return flipX; }
    bool IsFlippedY() const { return flipY; }

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void BuildMesh(Mesh& mesh) override;

    static void AdvanceAll(); ///< step 6 of a frame, after the animators

private:
    void Advance();
    void Pass(const std::shared_ptr<SkeletonTrack>& track, int index, float seconds);
    void Pose();

    Ref<SkeletonData> skeleton;
    std::string initialSkin = "default";
    bool initialFlipX = false, initialFlipY = false;
    std::string startAnimation; ///< looped on track 0 from the beginning; empty: at rest

    std::string skin;
    bool flipX = false, flipY = false;
    std::vector<std::shared_ptr<SkeletonTrack>> tracks; ///< null: nothing plays
    std::vector<Affine> bones; ///< the present pose, in the graphic's own space
    std::vector<Color> colors; ///< of the slots
};

} // namespace engine
