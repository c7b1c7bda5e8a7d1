#pragma once

#include "core/GameTypes.h"
#include "core/ViewBase.h"
#include "services/analytics/EventKinds.h"

#include <string>
#include <vector>

namespace engine {
class Label;
class LocalizedLabel;
class ScrollView;
} // namespace engine

namespace vistoro {

class CoinLabelView;
class CoinProductItem;
class FreeProductItem;
class ItemStoreGiftPackView;
class ProductItem;

/// Base of the stores that a level opens when a prop has run out. Shown with the prop and with what
/// to run once the player is back in the level: a store that leads into another hands that on.
class ItemStoreView : public ViewBase {
public:
    static void Describe(engine::Type<ItemStoreView>& type);

    std::string ClassName() const override { return "ItemStoreView"; }
    std::string ViewName() const override { return "item_store"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::DownMove; }
    EViewClose ViewClose() const override { return EViewClose::DownMove; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnUpdate() override; ///< closes when the prop arrives by another way, such as a late purchase
    void OnClose() override;

protected:
    virtual void Refresh() = 0;
    /// The player took this: a product's name, or one of the two below.
    virtual void OnTaken(const std::string& /*choice*/) { }
    static constexpr const char *FilmChoice = "ad", *CoinChoice = "coin";
    void RefreshSingles(); ///< the cells for a film and for coins
    /// Fills the cells with these products; what the catalogue lacks is left out.
    void ShowProducts(const std::vector<std::string>& names);
    engine::Action TakeClosed() { return std::exchange(closed, {}); }

    PropsType prop {};
    std::vector<engine::Ref<ProductItem>> products;
    engine::Ref<FreeProductItem> film;
    engine::Ref<CoinProductItem> coins;
    engine::Ref<ItemStoreGiftPackView> giftPack; ///< some have none

private:
    void OnBought(const std::string& product);
    void OnReceived(EventKinds::PropSource source, const std::string& choice); ///< one prop, for no money

    engine::Ref<engine::LocalizedLabel> title, description;
    engine::Ref<CoinLabelView> coinLabel;
    int propsBefore = 0;
    engine::Action closed;
};

/// Three packs. Whoever wants none of them is offered one for nothing, or for coins.
class ItemStoreView1 : public ItemStoreView {
public:
    static void Describe(engine::Type<ItemStoreView1>& type);

    EViewShow ViewShow() const override { return EViewShow::Scale; }
    EViewClose ViewClose() const override { return EViewClose::None; }
    void Decline();
    void Back() override { Decline(); }
    void OnClose() override;

private:
    void Refresh() override;
};

/// Everything in one row: packs, a film, coins, and the end of all ads. What the player took last may stand first.
class ItemStoreView2 : public ItemStoreView {
public:
    static void Describe(engine::Type<ItemStoreView2>& type);

    void OpenOffer();
    void OnInitView() override;
    void OnClose() override;

private:
    void Refresh() override;
    void OnTaken(const std::string& choice) override;
    static bool HasOffer();
    void ShowOfferPrice();
    std::vector<std::string> Choices() const; ///< in their order
    engine::Ref<engine::Object> CellOf(const std::string& choice) const; ///< none: there were too few

    engine::Ref<engine::ScrollView> row;
    engine::Ref<engine::Object> offer;
    engine::Ref<engine::Label> offerPrice;
};

/// All four packs, a film, coins, and the way to the store with everything.
class ItemStoreView3 : public ItemStoreView {
public:
    static void Describe(engine::Type<ItemStoreView3>& type);

    bool DontDestroy() const override { return true; }
    void OpenMore();
    void OnInitView() override;

private:
    void Refresh() override;
};

/// One prop for a film or for coins.
class ItemFreeStoreView : public ItemStoreView {
public:
    static void Describe(engine::Type<ItemFreeStoreView>& type);

    std::string ClassName() const override { return "ItemFreeStoreView"; }
    std::string ViewName() const override { return "item_free_store"; }
    EViewShow ViewShow() const override { return EViewShow::Scale; }
    EViewClose ViewClose() const override { return EViewClose::None; }

private:
    void Refresh() override;
};

} // namespace vistoro
