#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

struct NewRadarItemEvent;

/// The radar's circle in the picture. Something hides in it; it goes with the first find there.
class NewRadarItem : public engine::Component {
public:
    static void Describe(engine::Type<NewRadarItem>& type);

    /// `scanTime` is what the player has waited for it, in seconds.
    void Show(engine::Ref<engine::Object> target, engine::Vector2 middle, float radius, int scanTime);
    engine::Vector3 TipPosition() const; ///< the top of the circle, in the picture

    void OnCreate() override;
    void OnUpdate() override;

private:
    void OnFindItem(const NewRadarItemEvent& event);
    static void TryTeach();

    engine::Ref<engine::Object> newRadarTransform; // the circle, drawn for `defNewRadarR`
    float defNewRadarR = 4.13f; // world units
    engine::Ref<engine::Object> target;
    float radius = 0; // world units
    int scanTime = 0;
    float time = 0; // seconds since it was shown
};

} // namespace vistoro
