#include "engine/ui/Selectable.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

#include <algorithm>

namespace engine {

namespace {

struct PressState {
    std::vector<Ref<Selectable>> moving;
};

constexpr float PressTime = 0.08f; // seconds from one size to the other

} // namespace

void Selectable::Describe(Type<Selectable>& type)
{
    type.Base<Component>();
    type.Field("graphic", &Selectable::graphic);
    type.Field("normalColor", &Selectable::normalColor);
    type.Field("pressedColor", &Selectable::pressedColor);
    type.Field("disabledColor", &Selectable::disabledColor);
    type.Field("pressedSprite", &Selectable::pressedSprite);
    type.Field("disabledSprite", &Selectable::disabledSprite);
    type.Field("pressScale", &Selectable::pressScale);
    type.Field("interactable", &Selectable::interactable);
}

void Selectable::OnCreate()
{
    if (!graphic) {
        graphic = GetComponent<Graphic>();
    }
    ShowState();
}

void Selectable::OnDisable()
{
    isPressed = false;
    ShowTrueSize();
    pressDepth = 0;
    ShowState();
}

bool Selectable::IsInteractable() const
{
    return interactable && CanvasGroup::StateOf(GetObject()).interactable;
}

void Selectable::SetInteractable(bool value)
{
    interactable = value;
    ShowState();
}

void Selectable::ShowState()
{
    if (!graphic) {
        return;
    }
    graphic->SetTint(!interactable ? disabledColor : isPressed ? pressedColor : normalColor);
    if (pressedSprite || disabledSprite) { // else the override belongs to the game
        if (Image* image = dynamic_cast<Image*>(graphic.Get())) {
            image->SetOverrideSprite(!interactable ? disabledSprite : isPressed ? pressedSprite : Ref<Sprite>());
        }
    }
}

void Selectable::OnPointerDown(const PointerEvent&)
{
    if (!IsInteractable()) {
        return;
    }
    isPressed = true;
    ShowState();
    std::vector<Ref<Selectable>>& moving = PerRun<PressState>().moving;
    if (pressScale != 1 && std::find(moving.begin(), moving.end(), this) == moving.end()) {
        trueScale = shownScale = GetTransform().LocalScale();
        moving.emplace_back(this);
    }
}

void Selectable::OnPointerUp(const PointerEvent&)
{
    isPressed = false;
    ShowState();
}

void Selectable::ShowTrueSize()
{
    if (pressDepth > 0 && GetTransform().LocalScale() == shownScale) {
        GetTransform().SetLocalScale(trueScale);
        shownScale = trueScale;
    }
}

bool Selectable::MovePress(float seconds)
{
    Transform& place = GetTransform();
    if (!IsRunning() || place.LocalScale() != shownScale) {
        pressDepth = 0; // somebody else scales the object now: the press leaves it alone
        return false;
    }
    const float step = seconds / PressTime;
    pressDepth = std::clamp(pressDepth + (isPressed ? step : -step), 0.0f, 1.0f);
    shownScale = trueScale * (1 + (pressScale - 1) * pressDepth);
    place.SetLocalScale(shownScale);
    return isPressed || pressDepth > 0;
}

void Selectable::MovePressed()
{
    std::erase_if(PerRun<PressState>().moving,
        [](const Ref<Selectable>& pressed) { return !pressed || !pressed->MovePress(Clock::UnscaledStep()); });
}

} // namespace engine
