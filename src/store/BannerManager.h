#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Decides when banners may show.
class BannerManager : public ComponentSingleton<BannerManager> {
public:
    static void Describe(engine::Type<BannerManager>& type);

    /// Pixels that the banner needs at the screen's lower edge, for this player.
    static float GetBannerHeight();

    void OnCreate() override;
};

} // namespace vistoro
