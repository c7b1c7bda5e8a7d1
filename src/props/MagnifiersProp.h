#pragma once

#include "props/PropBase.h"

namespace vistoro {

struct EventMagnifiersPropChange;
struct MagnifiersDoScaleAnimationEvent;
struct MagnifiersDoScaleAnimationSetTextEvent;
struct PropertyHintRest;
struct ShowPropertyHint;

/// The button of the magnifier. It draws attention to itself when the player has been idle.
class MagnifiersProp : public PropBase {
public:
    static void Describe(engine::Type<MagnifiersProp>& type);

    PropsType EPropsType() const override { return PropsType::Magnifier; }
    void Use(); ///< searches the running level; one is spent when there was something to show
    /// In place of the count, until `RefreshPropPanel`.
    void SetText(const std::string& text);
    bool IsHid() const { return !GetObject().IsActive(); }

    void OnCreate() override;

private:
    void ShowHitAnimation(const ShowPropertyHint&);
    void CloseAnimation(const PropertyHintRest&);
    void ShowAnimation();
    void StopAnimation();
    void SecondUpdateFunction();
    void DoScale(const MagnifiersDoScaleAnimationEvent&);
    void SetCountText(const MagnifiersDoScaleAnimationSetTextEvent& event);
    void OnPurchase(const EventMagnifiersPropChange&) { RefreshPropPanel(); }

    engine::Ref<engine::Object> arrows, arrowsEndPos, image_animator, pan;
    engine::Vector3 starPos; // where the arrows rest
    int time = 0; // seconds of the hint's round
};

} // namespace vistoro
