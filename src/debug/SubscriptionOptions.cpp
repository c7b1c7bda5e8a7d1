/*
 * Shows and changes what is noted about a player's subscription, and opens four subscription
 * windows. The notes live in two places: two flags in the `PlayerSubscriptionData` record, saved
 * after each change, and one in the player's data, changed through `ChangeTogether`. The two
 * reward windows open without data, while the two offers are given a product from the config.
 */
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "debug/Subjects.h"
#include "store/PlayerSubscriptionData.h"
#include "store/SubscriptionConfig.h"
#include "store/SubscriptionRewards.h"
#include "store/SubscriptionView.h"

namespace vistoro {

namespace {

/// What a subscriber has had, and has seen.
class SubscriptionOptions {
public:
    static void Describe(engine::Type<SubscriptionOptions>& type)
    {
        OfRecord(type, "HasReceiveSubBonus", &PlayerSubscriptionData::hasReceiveSubBonus)
            .Label("去订阅奖励-玩家已经领过奖励");
        OfRecord(type, "IsShowSubscriptionPopup", &PlayerSubscriptionData::hasSeeSubscriptionPopup)
            .Label("去订阅弹窗-玩家是否看到过弹窗");
        // Not built with `OfRecord`, because this flag belongs to `PlayerData` and not to the
        // subscription record.
        type.Property(
                "PlayerHasGetMonthReward",
                [](const SubscriptionOptions&) { return PlayerDataMgr::Instance().playerData->HasGetMonthSubReward; },
                [](SubscriptionOptions&, bool hasReward) {
                    PlayerDataMgr::Instance().ChangeTogether(
                        [&](PlayerData& player) { player.HasGetMonthSubReward = hasReward; });
                })
            .Category(Group)
            .Label("用户已经获取过月订阅第一次购买奖励");

        type.Operation("ShowSubscriptionCoinPopupView", &SubscriptionOptions::ShowSubscriptionCoinPopupView)
            .Category(Group)
            .Label("显示订阅每日奖励界面");
        type.Operation("ShowSubscriptionMonthRewardView", &SubscriptionOptions::ShowSubscriptionMonthRewardView)
            .Category(Group)
            .Label("显示月订阅第一次购买奖励界面");
        // One template serves both offers. The template argument picks the window, and each
        // instance is a member function that `Operation` can take.
        type.Operation("ShowSubscriptionFullScreeView", &SubscriptionOptions::ShowOffer<SubscriptionView>)
            .Category(Group)
            .Label("显示订阅全屏界面");
        type.Operation("ShowSubscriptionPopView", &SubscriptionOptions::ShowOffer<SubscriptionPopView>)
            .Category(Group)
            .Label("显示订阅弹窗界面");
    }

private:
    static constexpr const char* Group = "订阅";

    static engine::FieldOptions OfRecord(
        engine::Type<SubscriptionOptions>& type, const char* name, bool PlayerSubscriptionData::*field)
    {
        // A function rather than a stored pointer: the record is fetched again for each read and
        // write, so the property doesn't hold on to one from the time of registration.
        const auto record = [] { return NativeDataManager::GetNativeData<PlayerSubscriptionData>(); };
        return type
            .Property(
                name, [=](const SubscriptionOptions&) { return (*record()).*field; },
                [=](SubscriptionOptions&, bool value) {
                    (*record()).*field = value;
                    // Setting the flag changes only the record in memory; without this call the
                    // change would not be passed on for saving.
                    record()->Save(false);
                })
            .Category(Group)
            .Sort(1);
    }

    void ShowSubscriptionCoinPopupView() { ShowOverGame<SubscriptionCoinPopupView>(); }
    void ShowSubscriptionMonthRewardView() { ShowOverGame<SubscriptionMonthReward>(); }
    template <class Offer> void ShowOffer()
    {
        // Looked up at each press, so the product is the one that the config names at that moment.
        const std::string product = GameConfig::GetConfig<SubscriptionConfig>()->default_select_sub_prod;
        // The order and types of the three values are what the window receives: a text, the
        // product and an empty action. The first is made a `std::string` explicitly, as the bare
        // literal would go in as a pointer to characters.
        ShowOverGame<Offer>(ViewDatas::Of(std::string("none"), product, engine::Action()));
    }
};

} // namespace

void AddSubscriptionOptions()
{
    AddOptions<SubscriptionOptions>();
}

} // namespace vistoro
