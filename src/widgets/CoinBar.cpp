#include "widgets/CoinBar.h"

#include "core/EngineExtensions.h"
#include "core/MusicManager.h"
#include "engine/anim/Tween.h"
#include "engine/text/Label.h"
#include "engine/types/Type.h"
#include "widgets/FlyCoinControl.h"

#include <algorithm>
#include <cstdint>
#include <limits>

namespace vistoro {

namespace {

// Seconds.
constexpr double SoundDelay = 0.8; // about when the first coin lands
constexpr double CloseDelay = 0.5; // after the last landing: the time of a bump
constexpr double DropInterval = 0.1;
constexpr float BumpTime = 0.15f, RestTime = 0.2f;

} // namespace

void CoinCounter::Describe(engine::Type<CoinCounter>& type)
{
    type.Base<Component>();
    type.Field("bg", &CoinCounter::bg);
    type.Field("coinText", &CoinCounter::coinText);
    type.Field("endPoint", &CoinCounter::endPoint);
    type.Field("flyCoinControl", &CoinCounter::flyCoinControl);
}

void CoinBar::Describe(engine::Type<CoinBar>& type)
{
    type.Base<CoinCounter>();
}

void LevelQuestCoinEndPos::Describe(engine::Type<LevelQuestCoinEndPos>& type)
{
    type.Base<CoinCounter>();
}

void CoinCounter::SetCoinText(int count)
{
    shownCount = count;
    coinText->SetText(std::to_string(count));
}

void CoinCounter::ShowAnimation(
    const engine::Vector3& coinStartPos, int startCoinCount, int addCoinCount, engine::Action closeAction)
{
    if (flights == 0) {
        SetCoinText(startCoinCount);
    }
    const auto flight = Begin(addCoinCount, std::move(closeAction));
    EngineExtensions::StartDelayed(
        *this, SoundDelay, [] { MusicManager::Instance()->PlayEffectMusic(ESoundType::CoinCollect); });
    const float seconds = flyCoinControl->StartAnimation(
        flight->coins, coinStartPos, endPoint, {}, { this, [this, flight](int number) { OnLanded(flight, number); } });
    EngineExtensions::StartDelayed(*this, seconds + CloseDelay, [this, flight] { Close(*flight); });
}

void CoinCounter::TakeIn(int addCoinCount, engine::Action closeAction)
{
    const auto flight = Begin(addCoinCount, std::move(closeAction));
    MusicManager::Instance()->PlayEffectMusic(ESoundType::CoinCollect);
    for (int number = 1; number <= flight->coins; ++number) {
        EngineExtensions::StartDelayed(
            *this, DropInterval * (number - 1), [this, flight, number] { OnLanded(flight, number); });
    }
    EngineExtensions::StartDelayed(
        *this, DropInterval * flight->coins + CloseDelay, [this, flight] { Close(*flight); });
}

engine::Vector3 CoinCounter::LandingPlace() const
{
    return endPoint->GetTransform().Position();
}

std::shared_ptr<CoinCounter::Flight> CoinCounter::Begin(int addCoinCount, engine::Action closeAction)
{
    ++flights;
    const auto flight = std::make_shared<Flight>();
    flight->coins = std::min(addCoinCount, mostCoins);
    flight->sum = addCoinCount;
    flight->closeAction = std::move(closeAction);
    return flight;
}

void CoinCounter::OnLanded(const std::shared_ptr<Flight>& flight, int number)
{
    engine::KillTweens(bg);
    engine::Sequence()
        .Then(engine::ScaleTo(bg, 1.1f, BumpTime))
        .Then(engine::ScaleTo(bg, 1.05f, BumpTime))
        .Then(engine::ScaleTo(bg, 1, RestTime))
        .OnComplete({ this, [this, flight, number] {
                         if (number == flight->coins) {
                             Close(*flight);
                         }
                     } });
    // On its own: the next coin may cut this bump short.
    EngineExtensions::StartDelayed(*this, BumpTime, [this, flight, number] { Count(*flight, number); });
}

void CoinCounter::Count(Flight& flight, int number)
{
    const auto reached = static_cast<int>(std::int64_t { number } * flight.sum / flight.coins);
    // A full purse takes no more; its counter neither.
    const std::int64_t sum = std::int64_t { shownCount } + reached - flight.counted;
    SetCoinText(static_cast<int>(std::min<std::int64_t>(sum, std::numeric_limits<int>::max())));
    flight.counted = reached;
}

void CoinCounter::Close(Flight& flight)
{
    if (!flight.isClosed) {
        flight.isClosed = true;
        --flights;
        flight.closeAction();
    }
}

} // namespace vistoro
