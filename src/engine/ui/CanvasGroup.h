#pragma once

#include "engine/scene/Component.h"

namespace engine {

/// Fades an object with all below it, and says what touches do there. Down the tree
/// the alphas multiply; each flag must hold in every group above.
///
/// | interactable | blocks input | a touch |
/// |---|---|---|
/// | yes | yes | works |
/// | no | yes | is swallowed: nothing reacts, nothing below gets it |
/// | any | no | goes through to what lies below |
///
/// Alpha never decides about touches.
class CanvasGroup : public Component {
public:
    static void Describe(Type<CanvasGroup>& type);

    float Alpha() const { return alpha; }
    void SetAlpha(float value);
    /// Whether its alpha counts alone, without those of the groups above.
    bool FadesAlone() const { return fadesAlone; }
    void SetFadesAlone(bool value);
    bool IsInteractable() const { return interactable; }
    void SetInteractable(bool value) { interactable = value; }
    bool BlocksInput() const { return blocksInput; }
    void SetBlocksInput(bool value) { blocksInput = value; }

    struct State {
        float alpha = 1;
        bool interactable = true;
        bool blocksInput = true;
    };
    /// What all groups and hit testers from the object upwards say together.
    static State StateOf(const Object& object);

    void OnEnable() override;
    void OnDisable() override;

private:
    float alpha = 1;
    bool fadesAlone = false;
    bool interactable = true;
    bool blocksInput = true;
};

/// The switch of a view that lets it react to touches. Disabled, the view still
/// swallows them.
class HitTester : public Component {
public:
    static void Describe(Type<HitTester>& type);
    void OnEnable() override;
};

} // namespace engine
