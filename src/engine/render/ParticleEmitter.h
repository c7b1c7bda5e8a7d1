#pragma once

#include "engine/render/Painter.h"
#include "engine/render/WorldGraphic.h"
#include "engine/types/Curve.h"
#include "engine/ui/InterfaceRenderer.h"

#include <vector>

namespace engine {

/// Sends out many small pictures that fly, fade and vanish: sparks, confetti, a
/// trail. What they do is described in templates. It draws in the world by its
/// sorting order, and in a view at its place in the tree; lengths are world units
/// there and canvas units here.
///
/// Emitters start afresh whenever they are activated.
class ParticleEmitter : public WorldGraphic, public DrawsInView {
public:
    enum class Shape { Point, Circle, Box };

    static void Describe(Type<ParticleEmitter>& type);

    /// Begins anew; particles that still fly go on. The first ones leave later in this
    /// frame, so that place and colour may still be set.
    void Play();
    void Stop(); ///< sends out no more
    bool IsPlaying() const { return isPlaying; }
    int Count() const { return static_cast<int>(particles.size()); } ///< those that fly

    // Pairs hold the smallest and the largest value; each particle gets one in between.
    Ref<Sprite> sprite;
    float rate = 10; ///< a second
    int burst = 0; ///< at once, at the beginning of every round
    float duration = 1; ///< of a round, in seconds
    bool looping = true;
    bool playsAtOnce = true;
    bool prewarm = false; ///< begins as if it had been playing for long
    Vector2 lifetime { 1, 1 };
    float lifetimeFactor = 1; ///< of all particles sent out from now on
    Vector2 speed { 1, 1 };
    float direction = 90, spread = 360; ///< degrees; 90 is up
    Vector2 gravity;
    Vector2 size { 1, 1 }; ///< of the sprite's longer side
    Vector2 angle, spin; ///< degrees, and degrees a second
    Color startColor;
    Curve sizeOverLife; ///< factors from birth (0) to end (1)
    Gradient colorOverLife; ///< multiplied with the start colour
    Shape shape = Shape::Point;
    Vector2 shapeSize { 1, 1 }; ///< where particles begin
    bool leavesBehind = false; ///< particles stay where they are when the emitter moves on

    void OnEnable() override;
    void OnDisable() override;
    void DrawInView(const Affine& worldToScreen, float alpha) override { Draw(worldToScreen, alpha); }

    static void AdvanceAll(); ///< step 6 of a frame, after the tweens

protected:
    void DrawInWorld(const Affine& worldToScreen) override { Draw(worldToScreen, 1); }

private:
    struct Particle {
        Vector2 position, velocity;
        float age = 0, lifetime = 1;
        float size = 1, angle = 0, spin = 0;
        float scale = 1; // of a length where the particle lives
        Color color;
    };

    void Begin();
    void Advance(float seconds);
    void Emit(int count, float seconds); // spread over the time that has just passed
    Particle MakeParticle(const Affine& place) const;
    void Draw(const Affine& worldToScreen, float alpha);

    std::vector<Particle> particles; // the oldest first
    std::vector<Vertex> corners; // kept for its memory
    float played = 0; // seconds of this round
    float owed = 0; // parts of a particle that the rate has not filled yet
    Affine lastPlace;
    bool isPlaying = false, isFresh = false;
};

} // namespace engine
