#pragma once

#include "core/ComponentSingleton.h"

namespace vistoro {

/// Decides when banners may show.
class BannerManager : public ComponentSingleton<BannerManager> {
public:
    static void Describe(engine::Type<BannerManager>& type);
};

} // namespace vistoro
