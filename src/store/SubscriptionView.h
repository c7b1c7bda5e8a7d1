#pragma once

#include "core/ViewBase.h"
#include "store/BannerManager.h"

#include <optional>
#include <string>
#include <vector>

namespace engine {
class Image;
class Label;
class RectTransform;
class Sprite;
} // namespace engine

namespace vistoro {

struct IAPProduct;

/// What the subscription offer sells, one of them: a tap chooses it, two quick ones buy it.
class SubscriptionProductItem : public engine::Component {
public:
    static void Describe(engine::Type<SubscriptionProductItem>& type);

    using Chosen = engine::Callback<void(const engine::Ref<SubscriptionProductItem>&)>;
    void Init(const IAPProduct& product, Chosen click, Chosen doubleClick);
    void Select(bool isSelected);
    void RefreshItemText(); ///< the store may have told its price only now
    const IAPProduct& Product() const { return *product; }
    void OnProductClick();

private:
    engine::Ref<engine::Image> background;
    engine::Ref<engine::Sprite> selectedSprite;
    engine::Ref<engine::Object> selectionMark, popularMark;
    engine::Ref<engine::Label> priceText;

    const IAPProduct* product = nullptr; // the catalogue is never unloaded
    Chosen click, doubleClick;
    double lastClick = -1; // game time
};

/// Sells the three subscriptions and, beside them, the end of all ads. The remote settings choose
/// between two layouts, a window and a full screen. Who buys gets the first coins at once.
class SubscriptionOffer : public ViewBase {
public:
    static void Describe(engine::Type<SubscriptionOffer>& type);

    /// `category`: where the player comes from, as analytics calls it. `product`: the name of the one that is
    /// chosen at first. `bought` runs after a purchase and all its rewards, `closed` in any case at the end.
    static void Open(const std::string& category, const std::string& product, engine::Action bought = {},
        engine::Action closed = {});
    static const engine::TypeInfo& Layout(); ///< the view that the settings have chosen

    std::string ClassName() const override { return "SubscriptionView"; }
    std::string ViewName() const override { return "subscription"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void Buy();
    void OpenPolicy();
    void OpenTerms();

    void OnShow(const ViewDatas& datas) override; ///< category, product, what to run after a purchase
    void OnUpdate() override;
    void OnClose() override;

private:
    using Item = engine::Ref<SubscriptionProductItem>;
    void SelectFirst(const std::string& productName);
    void Select(const Item& item);
    void Refresh();
    void RefreshRows(const std::string& id);
    void RefreshTexts(const std::string& id);
    void FollowReadingDirection();
    void OnChangeLanguage(const struct EventChangeLanguage&) { Refresh(); }
    void OnStoreReady(const struct EventSubscriptionRead&) { Refresh(); }
    void OnBought(const std::string& productName);
    void OnCoinsTaken();
    void Finish();

    std::vector<Item> items; // week, month, year, no ads
    /// What the chosen one gives: no ads, coins, cheaper props, energy, two gifts of the first month, free days.
    std::vector<engine::Ref<engine::RectTransform>> rows;
    engine::Ref<engine::Object> noAdsPicture; ///< in place of the rows when that is all it gives
    engine::Ref<engine::Object> links;
    engine::Ref<engine::Label> buyText, termsText, bonusText, bonusTipText, fullPriceText, subscriberPriceText;
    std::vector<engine::Ref<engine::Label>> giftTexts;
    engine::Ref<engine::Label> weekPriceText; ///< full screen only
    engine::Ref<engine::Object> freeTrialText; ///< likewise: on the year, until the player has had free days

    Item selected;
    std::string category;
    engine::Action bought;
    bool isMirrored = false;
    bool isSoldHere = false;
    std::optional<NoBanner> noBanner;
};

class SubscriptionPopView : public SubscriptionOffer {
public:
    static void Describe(engine::Type<SubscriptionPopView>& type);
};

class SubscriptionView : public SubscriptionOffer {
public:
    static void Describe(engine::Type<SubscriptionView>& type);
};

} // namespace vistoro
