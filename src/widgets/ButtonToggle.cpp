#include "widgets/ButtonToggle.h"

#include "core/EngineExtensions.h"
#include "engine/types/Type.h"
#include "engine/ui/Button.h"

namespace vistoro {

void ButtonToggle::Describe(engine::Type<ButtonToggle>& type)
{
    type.Base<Component>();
    type.Field("btnItem", &ButtonToggle::btnItem);
    type.Field("objOn", &ButtonToggle::objOn);
    type.Field("objOff", &ButtonToggle::objOff);
}

void ButtonToggle::Init(bool value, Listener onClickToggle)
{
    btnItem->onClick.Add({ this, &ButtonToggle::OnClick });
    SetValue(value);
    if (onClickToggle) {
        OnClickToggle = std::move(onClickToggle);
    }
}

void ButtonToggle::SetValue(bool value)
{
    _value = value;
    EngineExtensions::UpdateActive(objOn, value);
    EngineExtensions::UpdateActive(objOff, !value);
}

void ButtonToggle::OnClick()
{
    SetValue(!_value);
    OnClickToggle(_value);
}

} // namespace vistoro
