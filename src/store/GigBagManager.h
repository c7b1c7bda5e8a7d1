#pragma once

#include "core/GameEvent.h"
#include "core/Singleton.h"
#include "engine/types/Callback.h"
#include "services/analytics/EventKinds.h"
#include "store/GigBagRemoteConfig.h"

#include <memory>

namespace vistoro {

class GigBagManagerData;
struct GigOnFindItem;

/// A gift bag was bought, and the player has what was in it.
struct GigBuyEvent : GameEvent { };

/// The first gift bag is on offer, in the middle of a level: its screen shows the button.
struct BigLevelViewItemShowEvent : GameEvent { };

/// Which gift bag the player is offered, and until when: one at a time, from a ladder of prices.
///
/// Who buys a bag climbs two steps; who lets one pass steps down; who hasn't paid for long goes back to
/// the foot. Steps are taken when the game starts, never while it runs: after a purchase, or when
/// the time is up, nothing is on offer for the rest of the run.
class GigBagManager : public Singleton<GigBagManager>, public engine::Tracked {
public:
    using GigBag = GigBagRemoteConfig::GigBag;

    bool IsShowBag(); ///< there is one to buy
    static bool IsSold(); ///< the player has the last one on offer, or waits for its approval
    // What is on offer, or was last.
    static GigBag GetCurrentGigBag();
    static double GetCurrentBigTime(); ///< seconds that are left
    static std::string GetCurrentBigMoney();
    static std::string GetCurrentDiscountBigMoney(); ///< what the same would cost without the bag

    /// `succeedAction` runs once the player has it.
    static void BuyGig(engine::Action succeedAction, EventKinds::EGifType eGifType);

    bool isClickRedPoint = false; ///< the player has been to the store that has it, in this run

    // For the grant of purchases.

    static bool AddItemCount(const std::string& code); ///< gives what is in the bag; false: that is none
    /// The player has it: the offer is over. On disk when this returns, so that a purchase that is told
    /// again after a crash isn't counted twice.
    static void OnBagBuy(const std::string& code, const std::string& transactionId);

    void Init() override;

private:
    static std::shared_ptr<GigBagManagerData> GetGigBagManagerData(); ///< null while the player has no offers
    bool TryRefreshLevel();
    static void RefreshLevel(GigBagManagerData& data);
    static bool IsTimeOver(const GigBagManagerData& data);
    static bool IsRegisterTimeShort();
    static bool IsLastTimeNotPay();

    void OnFind(const GigOnFindItem& event);
    static void TryPopWindows();
    static void Pop();

    bool isGigBagManagerDataInit = false; // the step of this run was taken
};

} // namespace vistoro
