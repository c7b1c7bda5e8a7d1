#include "progression/cards/WonCard.h"

#include "core/MusicManager.h"
#include "engine/anim/Tween.h"
#include "engine/app/Clock.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "progression/cards/CollectionCard.h"

namespace vistoro {

namespace {

// Seconds.
constexpr float Flight = 0.5f, Return = 0.45f;
constexpr float HalfTurn = 0.16f;
constexpr double Admired = 2.4;

constexpr float Large = 1.75f; // scale of the card in the middle

} // namespace

void WonCard::Describe(engine::Type<WonCard>& type)
{
    type.Base<engine::Component>();
    type.Field("card", &WonCard::card);
    type.Field("veil", &WonCard::veil);
    type.Field("rays", &WonCard::rays);
    type.Field("sparks", &WonCard::sparks);
    type.Operation("OnTap", &WonCard::OnTap);
}

engine::Task<> WonCard::Present(std::string name, engine::Ref<CollectionCard> place)
{
    GetObject().SetActive(true);
    engine::Transform& flying = card->GetTransform();
    const float small = place->GetTransform().WorldScale().x / GetTransform().WorldScale().x;
    const engine::Vector3 home = GetTransform().ToLocal(place->GetTransform().Position());
    card->HoldBack(true);
    card->SetData(name);
    flying.SetLocalPosition(home);
    flying.SetLocalScale({ small, small, 1 });
    place->GetObject().SetActive(false);

    engine::FadeTo(veil, 1, Flight);
    engine::ScaleTo(flying, Large, Flight).SetEase(engine::Ease::OutCubic);
    const engine::Tween arrival = engine::MoveLocal(flying, { 0, 0, 0 }, Flight).SetEase(engine::Ease::OutCubic);
    co_await arrival;
    co_await TurnOver();

    const double end = engine::Clock::Time() + Admired;
    const engine::Until isAdmired([this, end] { return isSeen || engine::Clock::Time() >= end; });
    co_await isAdmired;

    engine::FadeTo(rays, 0, Return);
    engine::FadeTo(veil, 0, Return);
    engine::ScaleTo(flying, small, Return).SetEase(engine::Ease::InOutCubic);
    const engine::Tween settled = engine::MoveLocal(flying, home, Return).SetEase(engine::Ease::InOutCubic);
    co_await settled;
    if (place) {
        place->GetObject().SetActive(true);
    }
    GetObject().SetActive(false);
}

/// Seen from the edge it changes from grey to its colours.
engine::Task<> WonCard::TurnOver()
{
    MusicManager::Instance()->PlayEffectMusic(ESoundType::card_won);
    engine::Transform& flying = card->GetTransform();
    const engine::Tween edge = engine::ScaleTo(flying, { 0, Large * 1.08f, 1 }, HalfTurn).SetEase(engine::Ease::InSine);
    co_await edge;
    card->HoldBack(false);
    sparks->SetActive(true);
    engine::FadeTo(rays, 1, 2 * HalfTurn);
    const engine::Tween face = engine::ScaleTo(flying, Large, 2 * HalfTurn).SetEase(engine::Ease::OutBack);
    co_await face;
}

} // namespace vistoro
