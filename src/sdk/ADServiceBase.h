#pragma once

namespace Talvo {

/// The ads that can be shown. None can yet: without a provider nothing is ever ready, and
/// the player goes on without them.
class ADServiceBase {
public:
    static bool IsInterstitialADReady() { return false; }
};

} // namespace Talvo
