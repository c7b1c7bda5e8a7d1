#pragma once

#include "engine/async/Task.h"
#include "sdk/outside/StoreFront.h"

#include <cstdint>

namespace Talvo {

/// How the test store behaves: read once from "/Outside/store.json" in the data folder, and free
/// to be changed by tests.
struct StoreSettings {
    static void Describe(engine::Type<StoreSettings>& type);

    bool isAvailable = true; ///< false: it never opens
    double answerSeconds = 0.1; ///< real time until an answer comes
    std::string currency; ///< ISO; empty: that of the player's region
    /// How each purchase ends: "Approve", "ApproveLater", or the reason of a failure. Empty: whoever
    /// shows the store's dialog decides.
    std::string outcome;
    double laterSeconds = 60; ///< until "ApproveLater" is approved, also while the game is closed
    double subscriptionMinutes = 7 * 24 * 60;
    std::vector<std::string> unavailable; ///< products that aren't for sale, by id
};

/// A store on this machine that takes no money. It keeps what was bought in
/// "/Outside/purchases.json", and brings it until the game has confirmed it.
class LocalStoreFront : public StoreFront {
public:
    static constexpr const char* Approve = "Approve";
    static constexpr const char* ApproveLater = "ApproveLater";

    static LocalStoreFront& Instance();
    LocalStoreFront();

    StoreSettings settings;

    /// Asks the player how the purchase shall end, and answers with an outcome as in the settings.
    using Answer = std::function<void(const std::string& outcome)>;
    using Dialog = std::function<void(const StoreProduct& product, const Answer& answer)>;
    void SetDialog(Dialog dialog) { ask = std::move(dialog); }

    struct Bought {
        static void Describe(engine::Type<Bought>& type);

        std::string productId, transactionId, category;
        std::int64_t approved = 0; ///< seconds since 1970, and perhaps yet to come; 0: at once
        std::int64_t expires = 0; ///< 0: never
        bool isConfirmed = false; ///< the game has it
    };
    const std::vector<Bought>& Purchases() const { return purchases; } ///< all that was ever paid for

    void Start(std::span<const ProductSetting> catalogue, Listener& listener) override;
    std::vector<StoreProduct> Products() const override;
    void Buy(const std::string& productId, const std::string& category) override;
    bool IsPending(const std::string& productId, const std::string& category) const override;
    void Restore(std::function<void(bool isSuccess, const std::string& message)> answer) override;
    void SetAccount(const std::string&) override { }

private:
    static bool IsApproved(const Bought& bought);
    const Bought* OwnedForGood(const std::string& productId) const;
    const StoreProduct* Find(const std::string& productId) const;
    void Finish(const std::string& productId, const std::string& category, const std::string& outcome);
    void Deliver(std::size_t index);
    bool IsOnItsWay(const Bought& bought) const; ///< paid, approved, and not yet brought in this run
    engine::Task<> DeliverWhenApproved();
    bool Save() const;

    Listener* listener = nullptr; // outlives the run
    std::vector<StoreProduct> products;
    std::vector<Bought> purchases;
    std::vector<std::string> brought; // transactions, in this run
    Dialog ask;
    bool isBuying = false;
};

} // namespace Talvo
