#pragma once

#include "data/MainConfige.h"

#include <memory>

namespace vistoro {

/// The lists of all levels. They are in memory before the splash screen ends.
class AllConfigManager {
public:
    static void Init();
    static void LoadData();
    static bool AllConfigLoaded(); ///< the first load has ended

    // Shared, since loading again puts new lists in their place. Null when a list is missing.
    static std::shared_ptr<const MainConfige> NormalConfige(); ///< the free maps
    static std::shared_ptr<const MainConfige> PremiumConfige();
};

} // namespace vistoro
