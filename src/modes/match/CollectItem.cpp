#include "modes/match/CollectItem.h"

#include "engine/anim/Tween.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

namespace {

constexpr float RingSeconds = 0.3f;
constexpr float SwellSeconds = 0.1f; // one way
constexpr float SwellScale = 1.1f;

} // namespace

void CollectItem::Describe(engine::Type<CollectItem>& type)
{
    type.Base<TreasureItemsUI>();
    type.Field("matchSelectSchedule", &CollectItem::matchSelectSchedule);
}

void CollectItem::SetRing(float amount)
{
    matchSelectSchedule->GetObject().SetActive(true);
    engine::KillTweens(matchSelectSchedule);
    engine::FillTo(matchSelectSchedule, amount, RingSeconds);
}

void CollectItem::OnMatchSelect()
{
    isSelected = true;
    matchSelectSchedule->SetFillAmount(0);
    SetRing(0.5f);
    SetLook({ 1 });
}

void CollectItem::OnnMatchRemoveSelect()
{
    isSelected = false;
    engine::KillTweens(matchSelectSchedule);
    matchSelectSchedule->GetObject().SetActive(false);
    SetLook({ 2 });
}

float CollectItem::ShowMatch()
{
    SetRing(1);
    SetLook({});
    engine::ScaleTo(Root(), SwellScale, SwellSeconds).SetDelay(RingSeconds).SetLoops(2, engine::Loop::BackAndForth);
    return RingSeconds + 2 * SwellSeconds;
}

} // namespace vistoro
