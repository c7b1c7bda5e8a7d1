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
};

/// All payments that were made on this device.
class PlayerIAPPayData : public NativeDataBase<PlayerIAPPayData> {
public:
    static void Describe(engine::Type<PlayerIAPPayData>& type);

    double payAmount = 0;
    std::int64_t lastPayTimestamp = 0;
    std::vector<PlayerPayItem> payList;

    void RecordPlayerPay(const Talvo::ProductSetting& e);
    engine::DateTime GetLastPayTimestamp() const; ///< UTC
    double GetPayAmountInPeriodTime(int duration) const; ///< within so many days
};

} // namespace vistoro
