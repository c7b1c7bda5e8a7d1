#pragma once

#include "data/BonusItem.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"
#include "services/analytics/EventKinds.h"

#include <vector>

namespace engine {
class Button;
class Label;
class Template;
} // namespace engine

namespace vistoro {

struct EventSubscriptionRead;
struct GigBuyEvent;

/// The gift bag as every screen offers it: what is in it, what it costs, and how long it is there.
/// Once bought, the props fly out to their buttons.
class GigBagOffer : public engine::Component {
public:
    static void Describe(engine::Type<GigBagOffer>& type);

    /// `bought` runs when the player has bought the bag here; `over` every second while there is none to
    /// buy any more, which the offer says, too.
    void Show(EventKinds::EGifType place, engine::Action bought, engine::Action over);
    void Buy();
    static std::string TimeLeft(); ///< "1d 5h", and on the last day "05:09:03"

    void OnEnable() override;
    void OnDisable() override;

private:
    void Refresh(); ///< also when the publisher has changed the ladder meanwhile
    void ShowContent();
    void EverySecond();
    void OnGigBuy(const GigBuyEvent&) { EverySecond(); }
    void OnStoreReady(const EventSubscriptionRead&) { ShowPrices(); }
    void ShowPrices();
    void OnBought();

    engine::Ref<engine::Object> bagItemFather; ///< the row of props
    engine::Ref<engine::Template> orBagItem; ///< one of them
    engine::Ref<engine::Button> buyButton;
    engine::Ref<engine::Label> buyMoney, buyDiscountMoney, offText, timeText;
    engine::Ref<engine::Object> off; ///< the badge with what is saved

    std::vector<BonusItem> content; // of the bag that is shown
    EventKinds::EGifType place {};
    engine::Action bought, over;
};

/// The gift bag among all that a store sells. It takes no room while there is none.
class BigProductsView : public engine::Component {
public:
    static void Describe(engine::Type<BigProductsView>& type);

    void ShowRefresh(bool isHome, engine::Action bought);

private:
    engine::Ref<GigBagOffer> offer;
};

/// The gift bag below the stores for one prop. It goes with them, and a purchase closes them.
class ItemStoreGiftPackView : public engine::Component {
public:
    static void Describe(engine::Type<ItemStoreGiftPackView>& type);

    void Show(engine::Action bought);

private:
    engine::Ref<GigBagOffer> offer;
};

} // namespace vistoro
