#pragma once

#include "core/ViewBase.h"
#include "engine/types/DateTime.h"

#include <memory>
#include <vector>

namespace engine {
class Button;
class Image;
class Label;
class RawImage;
class RectTransform;
} // namespace engine

namespace vistoro {

class MainLevel;
struct EventSubscriptionRead;
struct MapProductCoin;

/// Sells a premium map for money or for coins. While a discount runs it also shows the full
/// price, and how long the offer stands.
class AdvancedMapPurchaseView : public ViewBase {
public:
    static void Describe(engine::Type<AdvancedMapPurchaseView>& type);

    std::string ClassName() const override { return "PremiumBuyView"; }
    std::string ViewName() const override { return "premium_buy"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void SetData(const std::string& mapId, const std::shared_ptr<MainLevel>& level); ///< right after the show
    void OnPurchaseButtonClick();
    void OnCoinPurchaseButtonClick();

    /// Paid for, and waiting for approval.
    static bool IsPending(const std::string& mapId);
    /// The map is the player's: says so, also when this view has gone by then.
    static void AddAdvancedMap(const std::string& mapId, const std::shared_ptr<MainLevel>& level);
    /// Coins for this player. A subscriber saves on what the map's own discount leaves.
    static int PriceOf(const MapProductCoin& price);

    void OnInitView() override;
    void OnUpdate() override; ///< closes as soon as the map is sold
    void OnClose() override;

private:
    bool IsSold() const; ///< owned, or under way
    void OnStoreReady(const EventSubscriptionRead&) { RefreshUi(); }
    void RefreshUi();
    void ShowDiscount(const MapProductCoin& price);
    void UpdateTime();

    engine::Ref<engine::Button> purchaseButton;
    engine::Ref<engine::Label> purchaseText, titleText;
    engine::Ref<engine::RawImage> mainImage;
    engine::Ref<engine::RectTransform> background;
    engine::Ref<engine::Object> or_; ///< between the two buttons
    std::vector<engine::Ref<engine::Label>> coinTexts;

    std::vector<engine::Ref<engine::Object>> discountMarks; ///< shown while a discount runs
    engine::Ref<engine::Object> noDiscountMark; ///< shown at other times
    engine::Ref<engine::Label> fullCoinText, discountText, discountRateText, timeText;

    std::string mapId;
    std::shared_ptr<MainLevel> mainLevel;
    std::string product; ///< for money, as shown and charged
    int buyNeedCoin = 0; ///< likewise
    bool isDiscount = false; ///< likewise
    engine::DateTime endTime; ///< of the discount
    float defaultHeight = 0; ///< of the background
    float newHeight = 1118.588f; ///< when the map is not for sale for money
};

} // namespace vistoro
