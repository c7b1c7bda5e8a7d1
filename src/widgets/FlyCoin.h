#pragma once

#include "engine/scene/Component.h"

namespace vistoro {

/// One coin in flight. Landed, it leaves a flash and its trail behind for a moment.
class FlyCoin : public engine::Component {
public:
    static void Describe(engine::Type<FlyCoin>& type);

    void Hide(); ///< it has landed

    void OnCreate() override;

private:
    engine::Task<> VanishAndDestroy();

    engine::Ref<engine::Object> ui; ///< the coin itself
    engine::Ref<engine::Object> fx; ///< its trail
    engine::Ref<engine::Object> flashFx;
    float waitFxTime = 0.4f, waitFlashFxTime = 0.6f; ///< seconds from the landing on
};

} // namespace vistoro
