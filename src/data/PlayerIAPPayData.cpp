#include "data/PlayerIAPPayData.h"

#include "core/TimeUtil.h"
#include "engine/types/Type.h"
#include "sdk/ProductSetting.h"

#include <algorithm>

namespace vistoro {

void PlayerPayItem::Describe(engine::Type<PlayerPayItem>& type)
{
    type.Field("productID", &PlayerPayItem::productID);
    type.Field("timestamp", &PlayerPayItem::timestamp);
    type.Field("spentAmount", &PlayerPayItem::spentAmount);
    type.Field("transactionId", &PlayerPayItem::transactionId);
}

void PlayerIAPPayData::Describe(engine::Type<PlayerIAPPayData>& type)
{
    type.Field("payAmount", &PlayerIAPPayData::payAmount);
    type.Field("lastPayTimestamp", &PlayerIAPPayData::lastPayTimestamp);
    type.Field("payList", &PlayerIAPPayData::payList);
}

void PlayerIAPPayData::RecordPlayerPay(const Talvo::ProductSetting& e, const std::string& transactionId)
{
    payAmount += e.Price;
    lastPayTimestamp = TimeUtil::GetCurrentTimeStamp();
    payList.push_back({ e.ProductName, lastPayTimestamp, e.Price, transactionId });
    Save(true);
}

bool PlayerIAPPayData::Knows(const std::string& transactionId) const
{
    return std::ranges::find(payList, transactionId, &PlayerPayItem::transactionId) != payList.end();
}

engine::DateTime PlayerIAPPayData::GetLastPayTimestamp() const
{
    return TimeUtil::ConvertTimeSpanToUTCTime(lastPayTimestamp);
}

double PlayerIAPPayData::GetPayAmountInPeriodTime(int duration) const
{
    const std::int64_t now = TimeUtil::GetCurrentTimeStamp();
    double sum = 0;
    for (const PlayerPayItem& item : payList) {
        if (now - item.timestamp <= std::int64_t { duration } * TimeUtil::DAY_TO_SECOND) {
            sum += item.spentAmount;
        }
    }
    return sum;
}

} // namespace vistoro
