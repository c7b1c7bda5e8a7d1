#pragma once

#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"

#include <vector>

namespace Talvo {
struct ProductSetting;
}

namespace vistoro {

struct PlayerPayItem {
    static void Describe(engine::Type<PlayerPayItem>& type);

    std::string productID;
    std::int64_t timestamp = 0;
    double spentAmount = 0;
    std::string transactionId; ///< empty for those of the first versions
};

/// All payments that were made on this device.
class PlayerIAPPayData : public NativeDataBase<PlayerIAPPayData> {
public:
    static void Describe(engine::Type<PlayerIAPPayData>& type);

    double payAmount = 0;
    std::int64_t lastPayTimestamp = 0;
    std::vector<PlayerPayItem> payList;

    void RecordPlayerPay(const Talvo::ProductSetting& e, const std::string& transactionId = {});
    bool Knows(const std::string& transactionId) const;
    engine::DateTime GetLastPayTimestamp() const; ///< UTC
    double GetPayAmountInPeriodTime(int duration) const; ///< within so many days
};

} // namespace vistoro
