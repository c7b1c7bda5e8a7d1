#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

class ChestPicture;

/// One of the three chests of an events day. The faster the run, the more of them it opens.
class EventsBox : public engine::Component {
public:
    static void Describe(engine::Type<EventsBox>& type);

    void SetBoxState(int chests); ///< that were won on that day: all up to this one are open
    void HideImage(); ///< until the next state: the chest is elsewhere, and the others stay where they are

    const ChestPicture& Picture() const { return *picture; }

private:
    engine::Ref<ChestPicture> picture;
    int grade = 1;
};

} // namespace vistoro
