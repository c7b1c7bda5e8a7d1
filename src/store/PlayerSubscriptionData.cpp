#include "store/PlayerSubscriptionData.h"

#include "core/GameLog.h"
#include "data/EventsDay.h"
#include "data/PlayerDataMgr.h"
#include "engine/app/Clock.h"
#include "engine/json/JsonConvert.h"
#include "engine/types/Type.h"

namespace vistoro {

void PlayerSubscriptionData::Describe(engine::Type<PlayerSubscriptionData>& type)
{
    type.Field("lastReceiveTime", &PlayerSubscriptionData::lastReceiveTime);
    type.Field("hasReceiveSubBonus", &PlayerSubscriptionData::hasReceiveSubBonus);
    type.Field("lastSeeSubPopupTimeDay", &PlayerSubscriptionData::lastSeeSubPopupTimeDay);
    type.Field("hasSeeSubscriptionPopup", &PlayerSubscriptionData::hasSeeSubscriptionPopup);
    type.Field("subscriptionID", &PlayerSubscriptionData::subscriptionID);
    type.Field("introductorySubscriptionInfo", &PlayerSubscriptionData::introductorySubscriptionInfo);
    type.Field("receipt", &PlayerSubscriptionData::receipt);
}

void PlayerSubscriptionData::Init()
{
    const engine::DateTime now = engine::Calendar::Now();
    bool isChanged = false;
    const engine::DateTime paid = PlayerDataMgr::Instance().playerData->DailyCoinsTime;
    if (!paid.IsNone() && paid != lastReceiveTime) {
        lastReceiveTime = paid;
        hasReceiveSubBonus = true;
        isChanged = true;
    }
    if (lastSeeSubPopupTimeDay != now.Day()) {
        hasSeeSubscriptionPopup = false;
        lastSeeSubPopupTimeDay = now.Day();
        isChanged = true;
    }
    if (isChanged) {
        Save(false);
    }
}

bool PlayerSubscriptionData::IsBonusDue() const
{
    return !hasReceiveSubBonus || EventsDay::Of(lastReceiveTime) != EventsDay::Today();
}

void PlayerSubscriptionData::Save(bool isPromptly)
{
    NativeDataBase::Save(isPromptly);
    const std::string secret = std::exchange(receipt, receipt.empty() ? "" : "***");
    GameLog::Log("PlayerSubscriptionData:"
        + engine::WriteObject(RecordType(), this, { engine::JsonFlavour::Record, nullptr }).Print());
    receipt = secret;
}

void PlayerSubscriptionData::ShowSubscriptionPopup()
{
    hasSeeSubscriptionPopup = true;
    Save(false);
}

/// The coins come first, with a note of the time in their own file: a game that ends before this record
/// is written finds the note at the next start.
void PlayerSubscriptionData::ReceiveBonus(int coins)
{
    PlayerDataMgr& player = PlayerDataMgr::Instance();
    lastReceiveTime = engine::Calendar::Now();
    hasReceiveSubBonus = true;
    player.SaveTogether([&](PlayerData& data) {
        data.DailyCoinsTime = lastReceiveTime;
        player.AddCoin("subscription", coins, true);
    });
    Save(false);
}

void PlayerSubscriptionData::SetSubscriptionData(
    const std::string& id, const std::string& receiptText, const std::string& introductory)
{
    subscriptionID = id;
    receipt = receiptText;
    introductorySubscriptionInfo = introductory;
    Save(false);
}

} // namespace vistoro
