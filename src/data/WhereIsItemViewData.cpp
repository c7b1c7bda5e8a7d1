#include "data/WhereIsItemViewData.h"

#include "core/TimeUtil.h"
#include "data/AllConfigManager.h"
#include "data/GameConfig.h"
#include "data/GameGlobalData.h"
#include "data/WhereIsRemoteConfig.h"
#include "engine/app/Clock.h"
#include "engine/app/Random.h"
#include "engine/text/DateText.h"
#include "engine/types/Type.h"

#include <algorithm>

namespace vistoro {

namespace {

constexpr std::size_t PoolSize = 40;
constexpr int PassesForUnlistedCard = 5;

std::size_t CardCount()
{
    return GameConfig::GetConfig<WhereIsRemoteConfig>()->delight_card.size();
}

int PassesFor(std::size_t card)
{
    const auto config = GameConfig::GetConfig<WhereIsRemoteConfig>();
    return card < config->delight_card.size() ? config->delight_card[card] : PassesForUnlistedCard;
}

bool Contains(const std::vector<std::string>& cards, const std::string& card)
{
    return std::find(cards.begin(), cards.end(), card) != cards.end();
}

} // namespace

void WhereIsItemViewData::Describe(engine::Type<WhereIsItemViewData>& type)
{
    type.Field("isInitData", &WhereIsItemViewData::isInitData);
    type.Field("startTime", &WhereIsItemViewData::startTime);
    type.Field("collectionProgress", &WhereIsItemViewData::collectionProgress);
    type.Field("showCollectionCard", &WhereIsItemViewData::showCollectionCard);
    type.Field("collectionCard", &WhereIsItemViewData::collectionCard);
    type.Field("passLevelCount", &WhereIsItemViewData::passLevelCount);
    type.Field("isPassNoted", &WhereIsItemViewData::isPassNoted);
}

/// Before the list of the cards has been read, nothing is drawn and nothing is judged.
void WhereIsItemViewData::Init()
{
    if (AllConfigManager::whereIsTypesLevelConfig() == nullptr) {
        return;
    }
    isChecked = true;
    if (std::exchange(isInitData, true)) {
        RefreshCardCount();
    } else {
        RefreshCard();
    }
    CountPass(); // a pass that an earlier run has only noted; those of this run count when the player sees it
}

bool WhereIsItemViewData::IsCollected(const std::string& card) const
{
    return Contains(collectionCard, card);
}
bool WhereIsItemViewData::IsShown(const std::string& card) const
{
    return Contains(showCollectionCard, card);
}

bool WhereIsItemViewData::IsAlbumFull() const
{
    return isChecked && GetNoCollectionCard().empty();
}

std::vector<std::string> WhereIsItemViewData::GetNoCollectionCard() const
{
    std::vector<std::string> pool;
    if (const auto config = AllConfigManager::whereIsTypesLevelConfig()) {
        for (const auto& [card, asset] : config->allCard) {
            if (pool.size() < PoolSize && !IsCollected(card)) {
                pool.push_back(card);
            }
        }
    }
    return pool;
}

void WhereIsItemViewData::RefreshCard()
{
    std::vector<std::string> pool = GetNoCollectionCard();
    showCollectionCard.clear();
    while (!pool.empty() && showCollectionCard.size() < CardCount()) {
        const auto card = pool.begin() + engine::Random::Whole(0, static_cast<int>(pool.size()));
        showCollectionCard.push_back(*card);
        pool.erase(card);
    }
    collectionProgress = 0;
    startTime = engine::Calendar::Now();
    Save(true);
}

void WhereIsItemViewData::RefreshCardCount()
{
    for (const std::string& card : GetNoCollectionCard()) {
        if (showCollectionCard.size() < CardCount() && !IsShown(card)) {
            showCollectionCard.push_back(card);
            // Passes went on counting while there was no card left. They don't win this one.
            collectionProgress = std::min(collectionProgress, GetAllCardPassCount() - 1);
        }
    }
    showCollectionCard.resize(std::min(showCollectionCard.size(), CardCount()));
    DataVerify();
    Save(true);
}

void WhereIsItemViewData::DataVerify()
{
    if (const auto config = AllConfigManager::whereIsTypesLevelConfig()) { // some may have been taken back
        ReplaceCards([&](std::size_t card) { return !config->allCard.Contains(showCollectionCard[card]); });
    }
}

/// New cards take their places, passes so far included. Places for which there is no new card go.
void WhereIsItemViewData::ReplaceCards(const std::function<bool(std::size_t)>& isToGo)
{
    for (std::size_t i = 0; i < showCollectionCard.size(); ++i) {
        if (isToGo(i)) {
            const std::vector<std::string> pool = GetNoCollectionCard();
            const auto fresh =
                std::find_if(pool.begin(), pool.end(), [this](const std::string& other) { return !IsShown(other); });
            if (fresh != pool.end()) {
                showCollectionCard[i] = *fresh;
            }
        }
    }
    for (std::size_t i = showCollectionCard.size(); i-- > 0;) {
        if (isToGo(i)) {
            showCollectionCard.erase(showCollectionCard.begin() + static_cast<std::ptrdiff_t>(i));
        }
    }
}

std::string WhereIsItemViewData::RefreshCountDown()
{
    if (!isChecked) {
        Init();
    }
    const engine::DateTime now = engine::Calendar::Now();
    if (startTime > now) { // the clock was set back
        startTime = now;
        Save(true);
    }
    const auto secondsLeft = [&] {
        const std::int64_t length =
            std::int64_t { GameConfig::GetConfig<WhereIsRemoteConfig>()->duration } * TimeUtil::DAY_TO_SECOND;
        return length - static_cast<std::int64_t>(now.SecondsSince(startTime));
    };
    if (secondsLeft() <= 0) {
        CountPass(); // it belongs to the season that ends
        RefreshCard();
        if (!showCollectionCard.empty()) {
            GameGlobalData::LocalData().SetCollectRedPoint(true);
        }
    }
    const std::int64_t left = std::max<std::int64_t>(secondsLeft(), 0);
    if (left <= TimeUtil::DAY_TO_SECOND) {
        return TimeUtil::Countdown(left);
    }
    const auto hours = static_cast<int>(left / TimeUtil::HOUR_TO_SECOND);
    return engine::DurationText(hours / 24, hours % 24, left / TimeUtil::MIN_TO_SECOND % TimeUtil::HOUR_TO_MIN);
}

void WhereIsItemViewData::NotePass()
{
    CountPass(); // the last one, if the player left before seeing it count
    isPassNoted = true;
    Save(true);
}

std::string WhereIsItemViewData::CountPass()
{
    if (!std::exchange(isPassNoted, false)) {
        return {};
    }
    ++passLevelCount;
    return AddCollectionProgress();
}

std::string WhereIsItemViewData::AddCollectionProgress()
{
    ++collectionProgress;
    std::string last;
    for (std::size_t i = 0; i < showCollectionCard.size(); ++i) {
        if (GetPassCount(i) <= collectionProgress && !IsCollected(showCollectionCard[i])) {
            last = showCollectionCard[i];
            collectionCard.push_back(last);
        }
    }
    Save(true);
    return last;
}

int WhereIsItemViewData::GetCollectionProgress() const
{
    return std::min(collectionProgress, GetAllCardPassCount());
}

int WhereIsItemViewData::GetAllCardPassCount() const
{
    return showCollectionCard.empty() ? 0 : GetPassCount(showCollectionCard.size() - 1);
}

int WhereIsItemViewData::GetPassCount(std::size_t card) const
{
    int needed = 0;
    for (std::size_t i = 0; i <= card; ++i) {
        needed += PassesFor(i);
    }
    return needed;
}

std::vector<std::string> WhereIsItemViewData::GetShowCard() const
{
    std::vector<std::string> season, cards;
    std::copy_if(showCollectionCard.begin(), showCollectionCard.end(), std::back_inserter(season),
        [this](const std::string& card) { return !IsCollected(card); });
    for (const std::string& card : GetNoCollectionCard()) {
        if (!IsShown(card) && (cards.empty() || season.size() + cards.size() < PoolSize)) {
            cards.push_back(card);
        }
    }
    cards.insert(cards.end(), season.begin(), season.end());
    return cards;
}

void WhereIsItemViewData::RecoverDataRefreshCard()
{
    ReplaceCards([this](std::size_t card) { // cards that the player has already
        return IsCollected(showCollectionCard[card]) && GetPassCount(card) > collectionProgress;
    });
    Save(true);
}

void WhereIsItemViewData::CollectionAllCard()
{
    const std::vector<std::string> pool = GetNoCollectionCard();
    collectionCard.insert(collectionCard.end(), pool.begin(), pool.end());
    Save(true);
}

} // namespace vistoro
