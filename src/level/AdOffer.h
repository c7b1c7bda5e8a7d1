#pragma once

namespace vistoro {

/// What may be offered in a level in place of an ad that is due. Who sells it stands above the levels, and
/// so comes here.
struct AdOffer {
    static void Set(bool (*offer)()); ///< true: it was queued
};

} // namespace vistoro
