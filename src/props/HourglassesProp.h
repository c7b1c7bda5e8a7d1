#pragma once

#include "props/PropBase.h"

namespace vistoro {

/// The button of the hourglass, on the dialogs of levels that ran out of time.
class HourglassesProp : public PropBase {
public:
    static void Describe(engine::Type<HourglassesProp>& type);

    bool Use(); ///< true: one was spent, and the level owes the player its time

    PropsType EPropsType() const override { return PropsType::Hourglasses; }
};

} // namespace vistoro
