#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

namespace engine {
class Button;
}

namespace vistoro {

/// A button that is on or off and shows which.
class ButtonToggle : public engine::Component {
public:
    using Listener = engine::Callback<void(bool isOn)>;

    static void Describe(engine::Type<ButtonToggle>& type);

    /// Once. The listener hears of every change by a click; it may be none.
    void Init(bool value, Listener onClickToggle);
    bool Value() const { return _value; }
    void SetValue(bool value);

    int Id = 0; ///< the caller's own

private:
    void OnClick();

    engine::Ref<engine::Button> btnItem;
    engine::Ref<engine::Object> objOn, objOff; // either may be missing
    Listener OnClickToggle;
    bool _value = false;
};

} // namespace vistoro
