#pragma once

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// What the ad service keeps between runs, in the preferences. It is read at the first use, since the
/// player's no-ads flag is set before the service starts, and a change is saved at once.
struct AdsModel {
    static void Describe(engine::Type<AdsModel>& type);
    static AdsModel Create();
    void Save() const;

    int radsRewardCount = 0; ///< films seen to their end
    double tchAd001Value = 0, tchAd02Value = 0; ///< dollars towards the next report of each threshold
    bool buyNoAds = false;
};

} // namespace Talvo
