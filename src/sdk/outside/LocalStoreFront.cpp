#include "sdk/outside/LocalStoreFront.h"

#include "engine/app/App.h"
#include "engine/app/Clock.h"
#include "engine/app/Log.h"
#include "engine/async/Routine.h"
#include "engine/device/Device.h"
#include "engine/json/JsonConvert.h"
#include "engine/storage/Files.h"
#include "engine/text/Money.h"
#include "engine/types/Format.h"
#include "sdk/facade/PurchaseFacade.h"
#include "sdk/outside/StandIn.h"

#include <algorithm>
#include <cmath>
#include <random>

namespace Talvo {

namespace {

constexpr const char* PurchasesFile = "purchases.json";

std::int64_t Now()
{
    return static_cast<std::int64_t>(engine::Calendar::UnixSeconds());
}

/// What a dollar costs, and the smallest step of prices there. Roughly: nobody pays it.
struct Rate {
    const char* currency;
    double dollar, step;
};
constexpr Rate Rates[] = { { "EUR", 1, 0.01 }, { "GBP", 0.8, 0.01 }, { "JPY", 150, 10 }, { "CNY", 7, 1 },
    { "TWD", 32, 10 }, { "KRW", 1400, 100 }, { "INR", 85, 1 }, { "VND", 26'000, 1000 }, { "IDR", 16'000, 1000 },
    { "THB", 35, 1 }, { "MYR", 4.5, 0.1 }, { "BRL", 5.5, 0.1 }, { "PLN", 4, 0.01 }, { "CZK", 23, 1 }, { "DKK", 7, 1 },
    { "SEK", 10.5, 1 }, { "NOK", 11, 1 }, { "TRY", 40, 0.01 }, { "RUB", 90, 1 }, { "UAH", 41, 1 }, { "ILS", 3.7, 0.1 },
    { "EGP", 50, 0.01 }, { "SAR", 3.75, 0.01 }, { "CHF", 0.9, 0.05 }, { "CAD", 1.4, 0.01 }, { "AUD", 1.5, 0.01 } };

void SetPrice(StoreProduct& product, double dollars, const std::string& currency)
{
    const auto rate =
        std::find_if(std::begin(Rates), std::end(Rates), [&](const Rate& one) { return one.currency == currency; });
    const bool isForeign = rate != std::end(Rates);
    product.currencyCode = isForeign ? currency : "USD";
    product.price = isForeign ? std::max(1.0, std::round(dollars * rate->dollar / rate->step)) * rate->step : dollars;
    product.priceText = engine::Money::Write(product.price, product.currencyCode).value_or("");
}

} // namespace

void StoreSettings::Describe(engine::Type<StoreSettings>& type)
{
    type.Field("isAvailable", &StoreSettings::isAvailable);
    type.Field("answerSeconds", &StoreSettings::answerSeconds);
    type.Field("currency", &StoreSettings::currency);
    type.Field("outcome", &StoreSettings::outcome);
    type.Field("laterSeconds", &StoreSettings::laterSeconds);
    type.Field("subscriptionMinutes", &StoreSettings::subscriptionMinutes);
    type.Field("unavailable", &StoreSettings::unavailable);
}

void LocalStoreFront::Bought::Describe(engine::Type<Bought>& type)
{
    type.Field("productId", &Bought::productId);
    type.Field("transactionId", &Bought::transactionId);
    type.Field("category", &Bought::category);
    type.Field("approved", &Bought::approved);
    type.Field("expires", &Bought::expires);
    type.Field("isConfirmed", &Bought::isConfirmed);
}

StoreFront& StoreFront::Current()
{
    return LocalStoreFront::Instance();
}

LocalStoreFront& LocalStoreFront::Instance()
{
    return engine::PerRun<LocalStoreFront>();
}

LocalStoreFront::LocalStoreFront()
    : settings(ReadOutside<StoreSettings>("store.json")),
      purchases(ReadOutside<std::vector<Bought>>(PurchasesFile))
{
}

bool LocalStoreFront::Save() const
{
    try {
        engine::Files::Write(OutsidePath(PurchasesFile), engine::ToJson(purchases, engine::JsonFlavour::Record, true));
        return true;
    } catch (const engine::FileFailure& failure) {
        engine::Log::Warning(std::string("The test store can't keep its purchases: ") + failure.what());
        return false;
    }
}

void LocalStoreFront::Start(std::span<const ProductSetting> catalogue, Listener& theListener)
{
    listener = &theListener;
    const std::string currency =
        settings.currency.empty() ? engine::Money::CurrencyOf(engine::Device::Facts().region) : settings.currency;
    for (const ProductSetting& setting : catalogue) {
        StoreProduct& product = products.emplace_back();
        product.id = setting.GooglePlayProductId;
        product.type = setting.Type;
        product.isAvailable = std::find(settings.unavailable.begin(), settings.unavailable.end(), product.id)
            == settings.unavailable.end();
        SetPrice(product, setting.Price, currency);
    }
    AnswerAfter(settings.answerSeconds, [this] {
        if (!settings.isAvailable) {
            products.clear();
            listener->OnInitializeFailed(PurchaseFacade::BuyFail_PurchasingUnavailable, "the test store is closed");
            return;
        }
        listener->OnInitialized();
        engine::Start(DeliverWhenApproved());
    });
}

const StoreProduct* LocalStoreFront::Find(const std::string& productId) const
{
    const auto found = std::find_if(
        products.begin(), products.end(), [&](const StoreProduct& product) { return product.id == productId; });
    return found == products.end() ? nullptr : &*found;
}

/// For good, also when the clock is set back.
bool LocalStoreFront::IsApproved(const Bought& bought)
{
    return bought.isConfirmed || bought.approved <= Now();
}

bool LocalStoreFront::IsPending(const std::string& productId, const std::string& category) const
{
    return std::any_of(purchases.begin(), purchases.end(), [&](const Bought& one) {
        return one.productId == productId && !one.isConfirmed && (category.empty() || one.category == category);
    });
}

const LocalStoreFront::Bought* LocalStoreFront::OwnedForGood(const std::string& productId) const
{
    const StoreProduct* product = Find(productId);
    const auto isRunning = [&](const Bought& one) {
        return one.productId == productId && IsApproved(one) && (one.expires == 0 || one.expires > Now());
    };
    const auto found = std::find_if(purchases.rbegin(), purchases.rend(), isRunning);
    const bool isKept = product != nullptr && product->type != ProductType::Consumable;
    return isKept && found != purchases.rend() ? &*found : nullptr;
}

std::vector<StoreProduct> LocalStoreFront::Products() const
{
    const bool isNewSubscriber =
        std::none_of(purchases.begin(), purchases.end(), [](const Bought& one) { return one.expires != 0; });
    std::vector<StoreProduct> now = products;
    for (StoreProduct& product : now) {
        product.hasFreeTrial = isNewSubscriber && product.type == ProductType::Subscription;
        if (const Bought* owned = OwnedForGood(product.id)) {
            product.receipt = owned->transactionId;
            product.paidUntil = owned->expires;
        }
    }
    return now;
}

// Buying.

void LocalStoreFront::Buy(const std::string& productId, const std::string& category)
{
    const StoreProduct* product = Find(productId);
    const char* refusal = product == nullptr || !product->isAvailable ? PurchaseFacade::BuyFail_ProductUnavailable
        : OwnedForGood(productId) != nullptr                          ? PurchaseFacade::BuyFail_DuplicateTransaction
        : IsPending(productId, {})                                    ? PurchaseFacade::BuyFail_Pending
                                                                      : nullptr;
    isBuying = true;
    const auto finish = [this, productId, category](const std::string& outcome) {
        AnswerAfter(0, [=, this] { Finish(productId, category, outcome); });
    };
    if (refusal != nullptr || !settings.outcome.empty() || !ask) {
        const std::string outcome = refusal != nullptr ? refusal
            : !settings.outcome.empty()                ? settings.outcome
                                                       : PurchaseFacade::BuyFail_PurchasingUnavailable;
        AnswerAfter(settings.answerSeconds, [finish, outcome] { finish(outcome); });
    } else {
        AnswerAfter(settings.answerSeconds, [this, finish, product = *product] { ask(product, finish); });
    }
}

void LocalStoreFront::Finish(const std::string& productId, const std::string& category, const std::string& outcome)
{
    if (!isBuying) { // answered already
        return;
    }
    isBuying = false;
    if (outcome != Approve && outcome != ApproveLater) {
        listener->OnPurchaseFailed(productId, outcome);
        return;
    }
    Bought bought { productId, engine::Format("test-{:08x}{:08x}", std::random_device()(), std::random_device()()),
        category, 0, 0, false };
    if (outcome == ApproveLater) {
        bought.approved = Now() + static_cast<std::int64_t>(settings.laterSeconds);
    }
    if (Find(productId)->type == ProductType::Subscription) {
        bought.expires =
            std::max(bought.approved, Now()) + static_cast<std::int64_t>(settings.subscriptionMinutes * 60);
    }
    purchases.push_back(std::move(bought));
    if (!Save()) { // then nothing has been paid
        purchases.pop_back();
        listener->OnPurchaseFailed(productId, PurchaseFacade::BuyFail_Unknown);
        return;
    }
    if (outcome == ApproveLater) {
        listener->OnPurchaseFailed(productId, PurchaseFacade::BuyFail_Pending);
    } else {
        Deliver(purchases.size() - 1);
    }
}

// Delivering.

bool LocalStoreFront::IsOnItsWay(const Bought& bought) const
{
    return !bought.isConfirmed && IsApproved(bought)
        && std::find(brought.begin(), brought.end(), bought.transactionId) == brought.end();
}

void LocalStoreFront::Deliver(std::size_t index)
{
    const Bought bought = purchases[index]; // the game may buy more while it takes this one
    brought.push_back(bought.transactionId);
    const bool isTaken = listener->ProcessPurchase(
        { bought.productId, bought.transactionId, bought.transactionId, bought.category, bought.isConfirmed });
    if (isTaken && !bought.isConfirmed) {
        purchases[index].isConfirmed = true;
        Save();
    }
}

engine::Task<> LocalStoreFront::DeliverWhenApproved()
{
    const auto next = [this] {
        return std::find_if(purchases.begin(), purchases.end(), [this](const Bought& one) { return IsOnItsWay(one); });
    };
    const auto isAnyReady = [this, next] { return !isBuying && next() != purchases.end(); };
    for (;;) {
        const engine::Until wait(isAnyReady);
        co_await wait;
        Deliver(static_cast<std::size_t>(next() - purchases.begin()));
    }
}

void LocalStoreFront::Restore(std::function<void(bool, const std::string&)> answer)
{
    AnswerAfter(settings.answerSeconds, [this, answer = std::move(answer)] {
        for (std::size_t i = 0; i < purchases.size() && !isBuying; ++i) {
            const bool isUnconfirmed = !purchases[i].isConfirmed && IsApproved(purchases[i]);
            if (isUnconfirmed || OwnedForGood(purchases[i].productId) == &purchases[i]) {
                Deliver(i);
            }
        }
        answer(true, "");
    });
}

} // namespace Talvo
