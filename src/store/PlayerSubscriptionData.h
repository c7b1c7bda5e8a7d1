#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

namespace vistoro {

/// What a subscriber has had today, and the subscription itself.
class PlayerSubscriptionData : public NativeDataBase<PlayerSubscriptionData> {
public:
    static void Describe(engine::Type<PlayerSubscriptionData>& type);

    engine::DateTime lastReceiveTime; ///< of the daily coins
    bool hasReceiveSubBonus = false; ///< on that day; ask `IsBonusDue`
    int lastSeeSubPopupTimeDay = 0; ///< day of the month on which the next field was cleared
    bool hasSeeSubscriptionPopup = false; ///< today
    std::string subscriptionID; ///< at the store
    std::string introductorySubscriptionInfo;
    std::string receipt; ///< proves the purchase: never log it

    void Init() override;
    void Save(bool isPromptly) override;

    bool IsBonusDue() const; ///< the coins' day begins at three o'clock, also while the game runs
    void ShowSubscriptionPopup();
    void ReceiveBonus(int coins); ///< today's
    void SetSubscriptionData(const std::string& id, const std::string& receiptText, const std::string& introductory);
};

} // namespace vistoro
