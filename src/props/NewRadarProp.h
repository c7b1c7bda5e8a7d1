#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Image;
class Label;
class Template;
} // namespace engine

namespace vistoro {

class NewRadarManager;
struct NewRadarPropTouchEvent;
struct NewRadarProDOScaleEvent;

/// The radar's button: it shows how far the scan is, and calls the player when a target
/// waits. Its level is the one that the player has seen it reach: after a level-up it
/// changes when `RadarImageFlyEffect` lands.
class NewRadarProp : public engine::Component {
public:
    static void Describe(engine::Type<NewRadarProp>& type);

    void OnButtonClick();
    void UpgradesEffect(); ///< shows the level of now, with a burst when it is new

    void OnCreate() override;
    void OnUpdate() override;

private:
    enum class Face { Off, Scanning, Found };
    static Face FaceOf(const NewRadarManager& radar);
    void ShowFace(const NewRadarManager& radar);
    void ShowTip(Face face);
    void HidTip();
    void ShowFindTip();
    void HidFindTip();
    void CallPlayer();
    void ShowLevelText();
    void ShowTipAtTarget();
    void OnTouch(const NewRadarPropTouchEvent&) { HidTip(); }
    void OnDOScale(const NewRadarProDOScaleEvent& event);

    engine::Ref<engine::Object> father; // everything that pulses
    engine::Ref<engine::Label> levelText;
    engine::Ref<engine::Object> pointer; // sweeps while the radar scans
    engine::Ref<engine::Image> scan; // a ring that closes
    engine::Ref<engine::Object> exclamation;
    engine::Ref<engine::Object> glow, rays; // of the higher levels
    engine::Ref<engine::Object> tip, scanningText, foundText;
    engine::Ref<engine::Object> handTip; // points at the button while a target waits
    engine::Ref<engine::Object> upEffect;
    engine::Ref<engine::Label> upgradesText; // rises in it
    engine::Ref<engine::Template> targetTip;

    int shownLevel = 0;
    Face toldFace = Face::Off; // the last one that the bubble has named
    bool isCalling = false;
    float callTime = 0; // seconds since the last call
};

} // namespace vistoro
