#pragma once

#include "engine/ui/Graphic.h"
#include "engine/ui/PointerEvents.h"

namespace engine {

/// A control, or something that only looks like one: it shows whether it is pressed
/// and whether it is interactable.
///
/// Canvas groups above decide, too, whether a control reacts, but not how it looks: a
/// view that is switched off while it slides in must not turn grey for that moment.
class Selectable : public Component, public PointerDownHandler, public PointerUpHandler {
public:
    static void Describe(Type<Selectable>& type);

    /// Whether a touch works: by its own flag and all groups above.
    bool IsInteractable() const;
    void SetInteractable(bool value);
    bool IsPressed() const { return isPressed; } ///< a finger holds it

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnCreate() override;
    void OnDisable() override;

    static void MovePressed(); ///< step 7 of a frame: the soft change of size

protected:
    /// Gives the object its true size until step 7, so that what a click starts (a
    /// tween, a measurement) does not begin with a shrunken one.
    void ShowTrueSize();

private:
    void ShowState();
    bool MovePress(float seconds); ///< false: it has come to rest

    Ref<Graphic> graphic; ///< changes its look; by default the first one on the object
    Color normalColor, pressedColor { 0.85f, 0.85f, 0.85f }, disabledColor { 0.8f, 0.8f, 0.8f, 0.55f };
    Ref<Sprite> pressedSprite, disabledSprite;
    float pressScale = 1; ///< of the whole object while a finger holds it
    bool interactable = true;

    bool isPressed = false;
    float pressDepth = 0; ///< 0: true size, 1: at `pressScale`
    Vector3 trueScale, shownScale;
};

} // namespace engine
