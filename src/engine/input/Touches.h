#pragma once

#include "engine/types/Ref.h"
#include "engine/types/Vector.h"

#include <vector>

namespace engine {

class Object;

enum class TouchPhase { Began, Moved, Held, Ended };

/// One finger in one frame. The left mouse button is a finger too.
struct Touch {
    static float Roll(); ///< pixels: thumbs that tap roll by less, and mice that click slip by less
    bool HasLeft() const { return (position - pressPosition).Length() > Roll(); } ///< the place where it went down

    int finger = 0;
    Vector2 position; ///< pixels of the game area, y up
    Vector2 movement; ///< since the last frame
    TouchPhase phase = TouchPhase::Began;
    Vector2 pressPosition;
    /// It lay on a view when the frame began, whatever has become of the view since.
    bool isOverInterface = false;
    Ref<Object> graphic; ///< what it lay on there; none where the view does not react
    /// In the frame in which it goes down, also when it ends in that very frame.
    bool isNew = false;
    /// It follows another one at once, at the same place: many tap twice where once is enough.
    bool isSecondTap = false;
    /// And what the first one lay on is no longer there, or covered: this one isn't meant for what it meets.
    bool isOutdated = false;
    /// Made by the mouse wheel, which zooms like two fingers but never clicks.
    bool isFromWheel = false;
    /// It came too early, on a view that didn't react, and is new once that reacts or has gone. It drags but never
    /// taps.
    bool isLate = false;
};

/// The fingers on the screen, in the order in which they went down. Settled at the
/// start of a frame; a finger that ends is still there in that frame.
class Touches {
public:
    static const std::vector<Touch>& All();
    static const Touch* Find(int finger); ///< null when it is not on the screen
    static bool IsOverInterface(int finger);

    /// The primary pointer is the mouse, or the finger that went down first.
    static Vector2 PointerPosition();
    static bool IsPointerDown();
    static bool PointerWentDown(); ///< in exactly this frame
    static bool PointerWasReleased(); ///< in exactly this frame
    /// What the player's hand is on by now: a mouse, or the screen itself.
    static bool ComeFromMouse();

    /// Lifts all fingers in the next frame: the player has turned to something else.
    static void ReleaseAll();

    // By script, in pixels; they take effect in the next frame.
    static void ScriptDown(Vector2 position, int finger = 0);
    static void ScriptMove(Vector2 position, int finger = 0);
    static void ScriptUp(int finger = 0);
    static void ScriptTap(Vector2 position, int finger = 0); ///< down and up between two frames
    static void ScriptWheel(Vector2 position, float lines); ///< positive: away from the player
};

} // namespace engine
