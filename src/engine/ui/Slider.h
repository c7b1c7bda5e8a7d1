#pragma once

#include "engine/types/Callback.h"
#include "engine/ui/Selectable.h"

namespace engine {

/// A value between two ends, from left to right, set by finger or shown as progress.
class Slider : public Selectable, public DragHandler {
public:
    static void Describe(Type<Slider>& type);

    float Value() const { return value; }
    void SetValue(float newValue); ///< kept between the ends
    void SetRange(float newMinimum, float newMaximum);
    /// Where the value lies between the ends, from 0 to 1.
    float Fraction() const;

    Event<float> onChanged; ///< after every change, by finger or by code

    void OnPointerDown(const PointerEvent& event) override;
    bool WantsDrag() const override { return IsInteractable(); }
    void OnDrag(const PointerEvent& event) override;
    void OnCreate() override;

private:
    float Fitted(float wanted) const;
    void ShowValue();

    float minimum = 0, maximum = 1, value = 0;
    bool wholeNumbers = false;
    /// Reaches from the left end of its parent to the value, or from the right one if its pivot is there.
    Ref<RectTransform> fill;
    Ref<RectTransform> handle; ///< stands at the value within its parent
};

} // namespace engine
