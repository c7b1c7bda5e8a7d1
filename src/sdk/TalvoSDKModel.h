#pragma once

#include <string>
#include <vector>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

struct PurchasedProduct {
    static void Describe(engine::Type<PurchasedProduct>& type);

    std::string productName, productId;
    std::string receipt; ///< each counts once
    bool appleProductIsRestored = false;
};

/// What the SDK remembers of the player: one JSON text in the preferences, which are safe on the disk as
/// soon as they are set.
class TalvoSDKModel {
public:
    static TalvoSDKModel& Instance();
    static void Describe(engine::Type<TalvoSDKModel>& type);

    const std::string& UserId() const { return uid; } ///< at the publisher; empty before the first login
    void SetUserId(const std::string& value);
    int BLevel() const { return b_level; } ///< the highest main level reached
    void SetBLevel(int value); ///< a lower one is refused
    int BPlay() const { return b_play; } ///< levels passed
    void SetBPlay(int value);
    void SetIsNoAds(bool value);

    bool IsIapUser() const { return !purchased.empty(); }
    bool HasPurchasedProduct(const std::string& receipt) const;
    void AddReceipt(const std::string& receipt, const std::string& productName, const std::string& productId,
        bool appleProductIsRestored = false);

    static void ClearData(); ///< what is in memory stays, and is saved with the next change

private:
    void LoadModel();
    void Save() const;

    std::string uid;
    int b_level = 0, b_play = 0;
    bool no_ads = false;
    std::vector<PurchasedProduct> purchased;
};

} // namespace Talvo
