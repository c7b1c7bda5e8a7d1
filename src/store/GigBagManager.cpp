#include "store/GigBagManager.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "core/GameLog.h"
#include "core/TimeUtil.h"
#include "data/GameConfig.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"
#include "data/PlayerIAPPayData.h"
#include "engine/app/Clock.h"
#include "engine/storage/Files.h"
#include "engine/types/Type.h"
#include "level/LevelEvents.h"
#include "level/LevelManager.h"
#include "sdk/TalvoSDK.h"
#include "sdk/ZPVConfig.h"
#include "services/Analytics.h"
#include "services/TalvoSDKService.h"
#include "store/GigBagData.h"
#include "store/GigBagTipView.h"

#include <algorithm>
#include <charconv>

namespace vistoro {

namespace {

constexpr const char* SmallestBag = "iapc_giftpack_099";
constexpr int NewFor = 15; // days that an account counts as new

using Bags = std::vector<GigBagManager::GigBag>;

std::shared_ptr<GigBagRemoteConfig> Config()
{
    return GameConfig::GetConfig<GigBagRemoteConfig>();
}

double PeriodSeconds()
{
    return static_cast<double>(Config()->GetRefreshTime()) * TimeUtil::HOUR_TO_SECOND;
}

/// As they were when the bag was ordered, perhaps days ago: by now the publisher may have changed it.
Bags BagsOf(const std::string& code)
{
    const auto data = NativeDataManager::GetNativeData<GigBagManagerData>();
    if (const GigBagManager::GigBag* bag = data->ordered.Find(code)) {
        return { *bag };
    }
    for (Bags bags : { Config()->GetGigBags(), GigBagRemoteConfig::DefaultLadder() }) {
        std::erase_if(bags, [&](const auto& bag) { return bag.code != code; });
        if (!bags.empty()) {
            return bags;
        }
    }
    return {};
}

/// Whole days from that moment until now.
int DaysSince(const engine::DateTime& utc)
{
    return static_cast<int>(engine::Calendar::UtcNow().SecondsSince(utc) / TimeUtil::DAY_TO_SECOND);
}

} // namespace

void GigBagManager::Init()
{
    EventMgr::Instance().AddListener<GigOnFindItem>({ this, &GigBagManager::OnFind });
}

std::shared_ptr<GigBagManagerData> GigBagManager::GetGigBagManagerData()
{
    return Config()->FunctionIsOpen() ? NativeDataManager::GetNativeData<GigBagManagerData>() : nullptr;
}

// The offer.

bool GigBagManager::IsShowBag()
{
    TryRefreshLevel();
    const auto data = GetGigBagManagerData();
    return data && !IsTimeOver(*data) && !IsSold();
}

bool GigBagManager::IsSold()
{
    return NativeDataManager::GetNativeData<GigBagManagerData>()->buy
        || Talvo::TalvoSDK::IsPurchasePending(GetCurrentGigBag().code);
}

bool GigBagManager::IsTimeOver(const GigBagManagerData& data)
{
    return engine::Calendar::Now().SecondsSince(data.dateTime) >= PeriodSeconds();
}

/// The ladder may have changed since the step was taken: the highest bag that isn't above it.
GigBagManager::GigBag GigBagManager::GetCurrentGigBag()
{
    const int level = NativeDataManager::GetNativeData<GigBagManagerData>()->level;
    const Bags bags = Config()->GetGigBags();
    const GigBag* best = nullptr;
    for (const GigBag& bag : bags) {
        if (bag.level <= level && (!best || bag.level > best->level)) {
            best = &bag;
        }
    }
    return best ? *best : bags.front();
}

double GigBagManager::GetCurrentBigTime()
{
    const auto data = GetGigBagManagerData();
    if (!data) {
        return 0;
    }
    const engine::DateTime now = engine::Calendar::Now();
    if (now < data->dateTime) { // the clock was set back
        data->dateTime = now;
    }
    return PeriodSeconds() - now.SecondsSince(data->dateTime);
}

std::string GigBagManager::GetCurrentBigMoney()
{
    return TalvoSDKService::GetProductPriceString(GetCurrentGigBag().code);
}

std::string GigBagManager::GetCurrentDiscountBigMoney()
{
    const GigBag bag = GetCurrentGigBag();
    const auto price = static_cast<float>(TalvoSDKService::GetProductPrice(bag.code));
    return TalvoSDKService::FormatPriceLocalized(price * 100 / static_cast<float>(bag.GetDiscounts()), bag.code);
}

// The ladder.

/// The step of this run; false when it was taken before, or when this player has no offers yet.
bool GigBagManager::TryRefreshLevel()
{
    const auto data = isGigBagManagerDataInit ? nullptr : GetGigBagManagerData();
    if (!data) {
        return false;
    }
    isGigBagManagerDataInit = true;
    RefreshLevel(*data);
    return true;
}

void GigBagManager::RefreshLevel(GigBagManagerData& data)
{
    using End = Analytics::EEndMethodPreType;
    const int top = static_cast<int>(Config()->GetGigBags().size());
    if (!data.isInit) {
        data.isInit = true;
        data.eEndMethodPreType = End::first_end;
        data.level = IsRegisterTimeShort() || !IsLastTimeNotPay() ? 3 : 1;
    } else if (data.buy) {
        data.eEndMethodPreType = End::buy_end;
        data.level = data.level == 1 ? 3 : std::min(data.level + 2, top);
    } else if (IsTimeOver(data)) {
        data.eEndMethodPreType = End::time_end;
        data.level = IsLastTimeNotPay() || data.level == 1 ? 1 : std::min(std::max(data.level - 1, 2), top);
    } else {
        return; // it still runs
    }
    data.buy = false;
    data.dateTime = engine::Calendar::Now();
    data.Save(true);
}

bool GigBagManager::IsRegisterTimeShort()
{
    const std::string created = Talvo::ZPVConfig::USER_CREATED_TIMESTAMP();
    std::int64_t microseconds = 0;
    const char* const end = created.data() + created.size();
    if (const auto read = std::from_chars(created.data(), end, microseconds);
        !created.empty() && (read.ec != std::errc() || read.ptr != end)) {
        GameLog::LogError("ZPVConfig.USER_CREATED_TIMESTAMP is error -> " + created);
        return true;
    }
    constexpr double PerSecond = 1e6;
    return microseconds == 0
        || DaysSince(engine::DateTime::FromUnixSeconds(static_cast<double>(microseconds) / PerSecond)) < NewFor;
}

bool GigBagManager::IsLastTimeNotPay()
{
    return !PlayerDataMgr::Instance().playerData->IsPayer
        || DaysSince(NativeDataManager::GetNativeData<PlayerIAPPayData>()->GetLastPayTimestamp())
        > Config()->recover_time;
}

// Buying.

void GigBagManager::BuyGig(engine::Action succeedAction, Analytics::EGifType eGifType)
{
    const GigBag bag = GetCurrentGigBag();
    if (const auto data = GetGigBagManagerData()) {
        data->eGifType = eGifType;
        data->ordered.Set(bag.code, bag);
        data->Save(true);
    }
    TalvoSDKService::Instance().BuyProduct(bag.code, [done = std::move(succeedAction)](const std::string&) { done(); });
}

bool GigBagManager::AddItemCount(const std::string& code)
{
    const Bags bags = BagsOf(code);
    for (const GigBag& bag : bags) {
        PlayerDataMgr::Instance().GetBonus(bag.Content(), "iap", PlayerDataMgr::GetItemType::iap_buy, false);
    }
    return !bags.empty();
}

void GigBagManager::OnBagBuy(const std::string& code, const std::string& transactionId)
{
    if (BagsOf(code).empty()) {
        return;
    }
    const auto data = NativeDataManager::GetNativeData<GigBagManagerData>();
    if (data->isInit && data->lastPurchase != transactionId) {
        const bool isInLevel = LevelManager::LoadType() == LevelManager::ELoadType::Loaded;
        const LevelPlace place = isInLevel ? LevelManager::Instance()->CurrentPlace() : LevelPlace();
        if (code == SmallestBag && !std::exchange(data->buy_099, true)) {
            Analytics::GiftPackGetSuccess(place);
        }
        ++data->buyCount;
        Analytics::GiftPackGet(place, data->eGifType, data->buyCount, code, data->eEndMethodPreType);
        data->buy = true;
        data->dateTime = engine::Calendar::Now();
        data->lastPurchase = transactionId;
        data->Save(true);
        engine::Files::FinishWriting(data->FilePath());
    }
    EventMgr::Instance().Raise(GigBuyEvent());
    EventMgr::Instance().Raise(EventMagnifiersPropChange());
}

// Offers in levels.

/// The finds that open the ladder bring its first bag at once; later ones bring an offer now and then.
void GigBagManager::OnFind(const GigOnFindItem& event)
{
    const bool isFirst = TryRefreshLevel();
    const auto config = Config();
    if (!config->gift_level_auto_pop_enable || !GetGigBagManagerData()) {
        return;
    }
    if (isFirst) {
        Pop();
        EventMgr::Instance().Raise(BigLevelViewItemShowEvent());
    } else if (event.findCount == (event.isFinditMod ? config->gift_pop_circulate : config->gift_pop_circulate_match)) {
        TryPopWindows();
    }
}

void GigBagManager::TryPopWindows()
{
    if (NativeDataManager::GetNativeData<GigBagPopData>()->GetShowPopCount() < Config()->pop_circulate_lim) {
        Pop();
    }
}

void GigBagManager::Pop()
{
    NativeDataManager::GetNativeData<GigBagPopData>()->AddShowPopCount();
    LevelPopupView offer(engine::TypeOf<GigBagTipView>(), ViewDatas::Of(true));
    // It comes even if it was sold before, and says so. But who buys it while it waits for its turn doesn't see it.
    offer.isDue = [wasSold = IsSold()] { return wasSold || !IsSold(); };
    LevelQueue::Add(LevelPopSort::GigBagTipView, std::move(offer), QueueTaskScenesType::Normal);
}

} // namespace vistoro
