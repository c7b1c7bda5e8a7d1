#include "engine/ui/Canvas.h"

#include "engine/app/App.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"

namespace engine {

void Canvas::Describe(Type<Canvas>& type)
{
    type.Base<Component>();
    type.Field("sortingOrder", &Canvas::sortingOrder);
    type.Field("takesTouches", &Canvas::takesTouches);
}

float Canvas::Height()
{
    const Vector2 screen = Screen::Size();
    return Width * screen.y / screen.x;
}

float Canvas::NotchHeight()
{
    const Vector2 screen = Screen::Size();
    return Width * (screen.y - Screen::SafeArea().Top()) / screen.x;
}

float Canvas::WorldUnitsPerUnit()
{
    constexpr float VisibleHeight = 10; // of the interface camera
    return VisibleHeight / Height();
}

Ref<Object> Canvas::Create(std::string name)
{
    const Ref<Object> root = Object::Create(std::move(name), {}, std::make_unique<RectTransform>());
    root->AddComponent<Canvas>();
    return root;
}

Ref<Canvas> Canvas::Of(const Object& object)
{
    return object.FindComponentAbove<Canvas>();
}

void Canvas::SetSortingOrder(int value)
{
    if (value != sortingOrder) {
        sortingOrder = value;
        DrawingOrder::MarkChanged();
    }
}

void Canvas::Fit()
{
    const Ref<Object> parent = GetObject().Parent();
    const Ref<RectTransform> rect = RectTransform::Of(&GetObject());
    if (!rect || (parent && Of(*parent))) {
        return;
    }
    const float scale = WorldUnitsPerUnit();
    rect->SetPivot({ 0.5f, 0.5f });
    rect->SetSizeDelta({ Width, Height() });
    rect->SetLocalScale({ scale, scale, scale });
    rect->SetLocalPosition({});
}

void Canvas::OnCreate()
{
    Fit();
    Screen::Resized().Add({ this, &Canvas::Fit });
}

void Canvas::OnEnable()
{
    DrawingOrder::Add(*this);
}

void Canvas::OnDisable()
{
    DrawingOrder::Remove(*this);
}

} // namespace engine
