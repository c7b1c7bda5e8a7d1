#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Vector.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class Object;
class Sprite;
} // namespace engine

namespace vistoro {

class MoveEffect;
struct VitalityItemQuiver;
struct VitalityRefilledByAdEvent;

/// The sun beside the picture: how much vitality the player has until the next ad. It shakes when
/// little is left, and a tap tells more.
///
/// It stands in every screen that may need it, and appears where levels run on vitality; for the
/// first time after the first ad, so that it explains something that the player has seen.
class VitalityCountItem : public engine::Component {
public:
    static void Describe(engine::Type<VitalityCountItem>& type);

    /// The one that the running level shows; none where there is none.
    static engine::Ref<VitalityCountItem> OfLevel();
    static void Introduce(); ///< from now on levels show it

    /// All things of a kind were found at this point of the interface: some vitality comes back.
    void OnKindItemOver(const engine::Vector3& place);
    static int KindGain(); ///< how much that is in the running level

    void ComeIntoSight(float seconds); ///< also while the widgets beside the picture are hidden
    engine::Vector3 PlaceInSight() const; ///< where it slides to
    void ShowGain(int amount);
    void FlashAnimation();

    void OnClickButton();

    void OnCreate() override;
    void OnStart() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    static engine::Ref<VitalityCountItem> InLevelScreen(); ///< hidden or not
    void Appear();
    void Close();
    void SecondUpdate();
    void OnVitalityItemQuiver(const VitalityItemQuiver&);
    void Quiver();
    void OnRefilledByAd(const VitalityRefilledByAdEvent&);

    engine::Ref<MoveEffect> moveEffect; ///< the columns beside the picture
    engine::Ref<engine::Image> sunImage;
    engine::Ref<engine::Sprite> m1, m2; ///< the sun, and a tired one
    engine::Ref<engine::Object> countDownImage; ///< behind the text
    engine::Ref<engine::Label> text;
    engine::Ref<engine::Label> addVitalityText;
    engine::Ref<engine::CanvasGroup> addVitalityTextCanvasGroup;
    engine::Ref<engine::Object> startPos, endPos; ///< of that text
    engine::Ref<engine::Object> effect; ///< the flash
};

} // namespace vistoro
