#pragma once

#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string>
#include <vector>

namespace vistoro {

class BigProductsView;
class ProductCategoryView;
class StoreRemoveAdsPanel;
class StoreSubscriptionPanel;
struct EventIAPSuccess;
struct EventSubscriptionRead;
struct GigBuyEvent;
struct OnRestoreSuccess;
struct UpdateBannerHeightEvent;

/// Everything that is for sale, from top to bottom: what the home screen's store and the one in
/// levels have in common. Its owner says when it is seen.
class StoreShelves : public engine::Component {
public:
    static void Describe(engine::Type<StoreShelves>& type);

    /// `bought` hears of every purchase but those that lead through another view.
    void Init(bool isHome, engine::Action bought);
    /// `subscriptionCategory`: this store, as the reports of the subscription offer call it.
    void Open(const std::string& subscriptionCategory);
    void Refresh();

private:
    void OnSubscriptionRead(const EventSubscriptionRead&) { Refresh(); }
    void OnGigBuy(const GigBuyEvent&) { Refresh(); }
    void OnPurchase(const EventIAPSuccess&) { Refresh(); }
    void OnRestored(const OnRestoreSuccess&) { Refresh(); }
    void OnAdsChanged(const UpdateBannerHeightEvent&) { Refresh(); } ///< they may have been bought off elsewhere

    engine::Ref<StoreSubscriptionPanel> subscription;
    engine::Ref<StoreRemoveAdsPanel> removeAds;
    engine::Ref<BigProductsView> giftBag;
    std::vector<engine::Ref<ProductCategoryView>> shelves; ///< in the order of the catalogue
    bool isHome = false;
    engine::Action bought;
};

} // namespace vistoro
