#pragma once

#include "core/GameDefine.h"
#include "engine/scene/Component.h"

namespace vistoro {

/// Plays a sound each time its object appears, so that templates say what is heard.
class AppearSound : public engine::Component {
public:
    static void Describe(engine::Type<AppearSound>& type);

    void OnEnable() override;

private:
    engine::Task<> Play();

    ESoundType sound = ESoundType::None;
};

} // namespace vistoro
