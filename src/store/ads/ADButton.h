#pragma once

#include "engine/scene/Component.h"

#include <functional>

namespace engine {
class Button;
}

namespace vistoro {

/// A button that costs a film or coins, and shows which.
class ADButton : public engine::Component {
public:
    static void Describe(engine::Type<ADButton>& type);

    std::function<bool()> _checkShowADDel; ///< true: a film

    void RefreshButtonStatus();
    void SetBtnClickable(bool isClickable); ///< else it is hidden, too
    void SetButtonInteracbable(bool isClickable);

private:
    engine::Ref<engine::Button> _button;
    engine::Ref<engine::Object> _transAD, _transCoin;
};

} // namespace vistoro
