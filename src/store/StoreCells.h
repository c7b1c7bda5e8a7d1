#pragma once

#include "core/GameTypes.h"
#include "engine/scene/Component.h"
#include "engine/types/Callback.h"

#include <string>

namespace engine {
class Image;
class Label;
} // namespace engine

namespace vistoro {

class CoinPrice;
struct EventSubscriptionRead;
struct IAPProduct;

// The cells that all stores are made of. A tap makes the deal; whoever owns the cell hears of it.

/// A pack for money.
class ProductItem : public engine::Component {
public:
    static void Describe(engine::Type<ProductItem>& type);

    void InitProductPanel(const IAPProduct& product, engine::Action bought);
    bool Shows(const std::string& productName) const;
    void BuyProductBtnOnClick();

    void OnCreate() override;

private:
    void OnStoreReady(const EventSubscriptionRead&) { ShowPrice(); }
    void ShowPrice();
    void OnBuySuccess(const std::string& name);

    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> countText, priceText;

    const IAPProduct* product = nullptr; // the catalogue is never unloaded
    engine::Action bought;
};

/// One prop for coins.
class CoinProductItem : public engine::Component {
public:
    static void Describe(engine::Type<CoinProductItem>& type);

    void InitItem(PropsType prop, engine::Action bought);
    void OnCoinBuyBtnClick();

private:
    engine::Ref<engine::Image> icon;
    engine::Ref<CoinPrice> price;
    engine::Action bought;
};

/// One prop for a film. The cell is there only when films are.
class FreeProductItem : public engine::Component {
public:
    static void Describe(engine::Type<FreeProductItem>& type);

    /// `category`: the place in the game, as the ads' provider knows it.
    void InitItem(PropsType prop, std::string category, engine::Action seen);
    void ShowAD();

private:
    engine::Ref<engine::Image> icon;
    PropsType prop {};
    std::string category;
    engine::Action seen;
};

} // namespace vistoro
