#pragma once

#include "core/Singleton.h"
#include "data/BonusItem.h"
#include "sdk/facade/PurchaseFacade.h"

#include <optional>

namespace vistoro {

/// Gives the player what was paid for, exactly once.
///
/// The store brings a purchase until the game has confirmed it, so it may come again after a
/// crash, or days later. The goods and the purchase's id are therefore written to the player's file in one
/// step, and only then is it confirmed: a known id gives nothing more. Screens hear of a purchase
/// when all that is done.
class IAPManager : public Singleton<IAPManager>, public engine::Tracked {
public:
    void Init() override; ///< the first use; it must come before the SDK starts

    /// What a consumable gives by its name; none for what is no prop.
    static std::optional<BonusItem> GetBonusByProduct(const std::string& productName);

private:
    using Paid = Talvo::PaidProduct;
    bool Grant(const Paid& paid);
    static void Give(const Paid& paid); ///< raises a failure when it can't
    static void GiveConsumable(const Paid& paid);
    static void Subscribe(const Paid& paid);
    static void RemoveAds();
    static void TellOthers(const Paid& paid);

    void OnIAPInitStart();
    void OnPurchaseStart(const std::string& productName);
    void OnPurchaseEnd(const std::string& productName, bool isSuccess);
    void OnPurchaseFailed(const std::string& productName, const std::string& reason);
    void OnIAPRestored(bool isSuccess, const std::string& message);

    bool isAwaited = false; // the player looks at the purchase
    bool hasArrived = false; // something new, and nobody has said so yet
};

} // namespace vistoro
