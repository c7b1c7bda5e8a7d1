#pragma once

#include "core/ComponentSingleton.h"
#include "core/Standstill.h"
#include "engine/types/Callback.h"

#include <optional>

namespace vistoro {

/// A phone shows a full-screen ad up to some seconds after it was asked to. Until then nobody plays on, or their next
/// tap would be one on the ad: no touch does anything, the game stands still, and the notice stays in sight.
class ADWait : public ComponentSingleton<ADWait> {
public:
    static void Describe(engine::Type<ADWait>& type);

    void ShowInterstitial(const std::string& placement, engine::Action onDismissed); ///< nothing when none is ready

    void OnUpdate() override;

private:
    engine::Ref<engine::Object> shield; ///< over all views, with the notice
    std::optional<Standstill> standstill;
    double end = 0; // at the latest, in unscaled time
};

} // namespace vistoro
