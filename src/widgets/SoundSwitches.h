#pragma once

#include "engine/scene/Component.h"
#include "services/analytics/EventKinds.h"

namespace engine {
class Toggle;
}

namespace vistoro {

/// Three switches for what the player hears and feels, in the pause of a level and in the
/// settings. What they change acts at once and is kept.
class SoundSwitches : public engine::Component {
public:
    static void Describe(engine::Type<SoundSwitches>& type);

    /// Once. Shows how things stand; `source` says where the player turns them.
    void Init(EventKinds::ESettingSource source);

private:
    engine::Ref<engine::Toggle> music, sound, vibration;
};

} // namespace vistoro
