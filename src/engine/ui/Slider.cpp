#include "engine/ui/Slider.h"

#include "engine/types/Type.h"

#include <algorithm>
#include <cmath>

namespace engine {

void Slider::Describe(Type<Slider>& type)
{
    type.Base<Selectable>();
    type.Field("minimum", &Slider::minimum);
    type.Field("maximum", &Slider::maximum);
    type.Field("value", &Slider::value);
    type.Field("wholeNumbers", &Slider::wholeNumbers);
    type.Field("fill", &Slider::fill);
    type.Field("handle", &Slider::handle);
}

void Slider::OnCreate()
{
    Selectable::OnCreate();
    value = Fitted(value);
    ShowValue();
}

float Slider::Fitted(float wanted) const
{
    const float inside = std::max(minimum, std::min(wanted, maximum));
    return wholeNumbers ? std::round(inside) : inside;
}

float Slider::Fraction() const
{
    return maximum > minimum ? std::clamp((value - minimum) / (maximum - minimum), 0.0f, 1.0f) : 0;
}

void Slider::SetValue(float newValue)
{
    const float fitted = Fitted(newValue);
    if (fitted != value) {
        value = fitted;
        ShowValue();
        onChanged(value);
    }
}

void Slider::SetRange(float newMinimum, float newMaximum)
{
    minimum = newMinimum;
    maximum = newMaximum;
    SetValue(value);
    ShowValue();
}

void Slider::ShowValue()
{
    const float fraction = Fraction();
    if (fill) {
        const bool growsLeft = fill->Pivot().x == 1;
        fill->SetAnchors(
            { growsLeft ? 1 - fraction : 0, fill->AnchorMin().y }, { growsLeft ? 1 : fraction, fill->AnchorMax().y });
        fill->GetObject().SetActive(fraction > 0); // its round ends may need room of their own
    }
    if (handle) {
        handle->SetAnchors({ fraction, handle->AnchorMin().y }, { fraction, handle->AnchorMax().y });
    }
}

void Slider::OnPointerDown(const PointerEvent& event)
{
    Selectable::OnPointerDown(event);
    OnDrag(event);
}

void Slider::OnDrag(const PointerEvent& event)
{
    if (!IsInteractable()) {
        return;
    }
    // The way that the handle can go, else that of the fill.
    const Ref<RectTransform>& moving = handle ? handle : fill;
    const Ref<RectTransform> way = RectTransform::Of(moving ? moving->GetObject().Parent() : Ref<Object>(&GetObject()));
    const Rect area = way->GetRect();
    if (area.width > 0) {
        SetValue(minimum + (maximum - minimum) * (way->ScreenToLocal(event.position).x - area.x) / area.width);
    }
}

} // namespace engine
