#include "engine/ui/Toggle.h"

#include "engine/types/Type.h"

#include <algorithm>

namespace engine {

void ToggleGroup::Describe(Type<ToggleGroup>& type)
{
    type.Base<Component>();
    type.Field("allowsNone", &ToggleGroup::allowsNone);
}

Ref<Toggle> ToggleGroup::On() const
{
    const auto found = std::find_if(
        toggles.begin(), toggles.end(), [](const Ref<Toggle>& toggle) { return toggle && toggle->IsOn(); });
    return found == toggles.end() ? Ref<Toggle>() : *found;
}

void Toggle::Describe(Type<Toggle>& type)
{
    type.Base<Selectable>();
    type.Field("on", &Toggle::on);
    type.Field("mark", &Toggle::mark);
    type.Field("offMark", &Toggle::offMark);
    type.Field("group", &Toggle::group);
}

void Toggle::OnCreate()
{
    Selectable::OnCreate();
    SetGroup(group);
    ShowMark();
}

void Toggle::SetGroup(const Ref<ToggleGroup>& value)
{
    if (group) {
        std::erase(group->toggles, Ref<Toggle>(this));
    }
    group = value;
    if (group) {
        group->toggles.emplace_back(this);
    }
}

void Toggle::OnPointerClick(const PointerEvent&)
{
    if (IsInteractable()) {
        ShowTrueSize();
        SetOn(!on);
    }
}

void Toggle::SetOn(bool value)
{
    if (value == on || (!value && group && !group->AllowsNone())) {
        return;
    }
    if (value && group) {
        const auto others = group->toggles;
        for (const Ref<Toggle>& other : others) {
            if (other && other != this && other->on) {
                other->Turn(false);
            }
        }
    }
    Turn(value);
}

void Toggle::Turn(bool value)
{
    on = value;
    ShowMark();
    onChanged(value);
}

void Toggle::ShowMark()
{
    if (mark) {
        mark->SetActive(on);
    }
    if (offMark) {
        offMark->SetActive(!on);
    }
}

} // namespace engine
