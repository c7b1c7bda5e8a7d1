#include "hud/TreasureItemsBarUI.h"

#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::Object;
using engine::RectTransform;
using engine::Ref;

namespace {

constexpr float ScrollSeconds = 0.25f;
constexpr float EndOfWay = 0.001f; // this near to an end its arrow goes
constexpr float BeyondEdge = 1; // interface units: entries further out are not drawn

} // namespace

void TreasureItemsBarUI::Describe(engine::Type<TreasureItemsBarUI>& type)
{
    type.Base<engine::Component>();
    type.Field("instantiateItemFather", &TreasureItemsBarUI::instantiateItemFather);
    type.Field("instantiateItemOr", &TreasureItemsBarUI::instantiateItemOr);
    type.Field("scrollRect", &TreasureItemsBarUI::scrollRect);
    type.Field("leftButton", &TreasureItemsBarUI::leftButton);
    type.Field("rightButton", &TreasureItemsBarUI::rightButton);
    type.Field("moveSpeedV", &TreasureItemsBarUI::moveSpeedV);
    type.Field("scaleTime", &TreasureItemsBarUI::scaleTime);
    type.Operation("OnClickToLeftButton", &TreasureItemsBarUI::OnClickToLeftButton);
    type.Operation("OnClickToRightButton", &TreasureItemsBarUI::OnClickToRightButton);
}

void TreasureItemsBarUI::Init(const std::vector<std::string>& names, TreasureItemsUI::ClickAction onButtonClick)
{
    for (const Entry& old : GetItemList()) {
        engine::DestroyNow(Ref<Object>(&old->GetObject()));
    }
    const Ref<Object> strip(&instantiateItemFather->GetObject());
    for (const std::string& name : names) {
        const Entry entry = engine::Instantiate(instantiateItemOr, strip)->GetComponent<TreasureItemsUI>();
        entry->Init(name, onButtonClick);
        slotWidth = entry->Slot()->Size().x;
    }
    engine::Layout::Rebuild(strip);
    scrollRect->onMoved.Remove({ this, &TreasureItemsBarUI::HideOffScreen });
    scrollRect->onMoved.Add({ this, &TreasureItemsBarUI::HideOffScreen });
    HideOffScreen({ 0, 0 });
}

TreasureItemsBarUI::Entry TreasureItemsBarUI::GetTreasureItemsUI(const std::string& name) const
{
    const std::vector<Entry> entries = GetItemList();
    const auto found =
        std::find_if(entries.begin(), entries.end(), [&](const Entry& entry) { return entry->ItemId() == name; });
    return found != entries.end() ? *found : Entry();
}

std::vector<TreasureItemsBarUI::Entry> TreasureItemsBarUI::GetItemList() const
{
    std::vector<Entry> entries;
    for (const Ref<Object>& slot : instantiateItemFather->GetObject().Children()) {
        if (const Entry entry = slot->GetComponent<TreasureItemsUI>()) {
            entries.push_back(entry);
        }
    }
    return entries;
}

float TreasureItemsBarUI::EntriesInSight() const
{
    return RectTransform::Of(Ref<Object>(&scrollRect->GetObject()))->Size().x / slotWidth;
}

int TreasureItemsBarUI::CanShowItemCount() const
{
    return static_cast<int>(std::ceil(EntriesInSight()));
}

float TreasureItemsBarUI::ToLocation(const Entry& wanted, engine::Action action)
{
    const std::vector<Entry> entries = GetItemList();
    const auto entry = std::find(entries.begin(), entries.end(), wanted);
    if (entry == entries.end()) {
        return 0;
    }
    const auto place = static_cast<float>(entry - entries.begin());
    const float inSight = EntriesInSight();
    const float hidden = static_cast<float>(entries.size()) - inSight;
    const float target = hidden > 0 ? std::clamp((place + 0.5f - inSight / 2) / hidden, 0.0f, 1.0f) : 0;
    ScrollTo(target, ScrollSeconds, std::move(action));
    return ScrollSeconds;
}

void TreasureItemsBarUI::ScrollTo(float position, float seconds, engine::Action action)
{
    const float shown = scrollRect->HorizontalPosition();
    engine::CompleteTweens(scrollRect);
    scrollRect->SetHorizontalPosition(shown); // from where the player sees it, not from where the last one led
    engine::ScrollToX(scrollRect, position, seconds).OnComplete(std::move(action));
}

void TreasureItemsBarUI::ViewMoveToLeft()
{
    engine::CompleteTweens(scrollRect);
    scrollRect->SetHorizontalPosition(0);
}

void TreasureItemsBarUI::HideOffScreen(engine::Vector2 position)
{
    const bool fits = static_cast<float>(GetItemList().size()) <= EntriesInSight();
    leftButton->SetActive(!fits && position.x > EndOfWay);
    rightButton->SetActive(!fits && position.x < 1 - EndOfWay);

    const auto corners = RectTransform::Of(Ref<Object>(&scrollRect->GetObject()))->WorldCorners();
    for (const Entry& entry : GetItemList()) {
        const float x = entry->GetTransform().Position().x;
        const bool isInSight = x + BeyondEdge >= corners[0].x && x - BeyondEdge <= corners[3].x;
        entry->SetGraphicShown(isInSight || entry->IsMoveAnimation);
    }
}

void TreasureItemsBarUI::RefreshHideOffScreen()
{
    HideOffScreen(scrollRect->Position());
}

void TreasureItemsBarUI::RemoveEntry(const Entry& entry)
{
    constexpr float ShrinkSeconds = 0.35f;
    const auto width = [](const RectTransform& rect) { return rect.Size().x; };
    engine::ScaleTo(entry->Root(), 0, ShrinkSeconds);
    engine::Animate(entry->Slot(), width, &RectTransform::SetWidth, 0.0f, ShrinkSeconds)
        .OnComplete({ this, [this, entry] {
                         engine::Destroy(Ref<Object>(&entry->GetObject()));
                         RefreshHideOffScreen();
                     } });
}

/// The gap that the entry leaves closes while one opens at its goal, and the picture glides
/// over, so that nothing in the strip jumps.
void TreasureItemsBarUI::MoveEntry(const Entry& entry, const Entry& follower)
{
    const Ref<Object> strip(&instantiateItemFather->GetObject());
    const Ref<RectTransform> slot = entry->Slot();
    Object& object = entry->GetObject();
    const int from = object.SiblingIndex();
    const int next = follower ? follower->GetObject().SiblingIndex() : strip->ChildCount();
    if (next == from + 1) {
        return; // it stands there
    }
    const engine::Vector2 size = slot->Size();
    const engine::Vector3 place = entry->Root()->Position();

    const Ref<Object> gap = Object::Create("Gap", strip);
    const Ref<RectTransform> gapRect = RectTransform::Of(gap);
    gapRect->SetSizeDelta(size);
    gap->SetSiblingIndex(from);
    if (follower) {
        const int to = follower->GetObject().SiblingIndex();
        object.SetSiblingIndex(to > object.SiblingIndex() ? to - 1 : to);
    } else {
        object.MoveToFront();
    }
    slot->SetWidth(0);
    engine::Layout::Rebuild(strip);
    entry->Root()->SetPosition(place);

    const auto width = [](const RectTransform& rect) { return rect.Size().x; };
    engine::Animate(gapRect, width, &RectTransform::SetWidth, 0.0f, scaleTime).OnComplete({ this, [this, gap] {
                                                                                               engine::Destroy(gap);
                                                                                               RefreshHideOffScreen();
                                                                                           } });
    // Not to `size.x`, since the slot may still be growing from the last move.
    engine::Animate(slot, width, &RectTransform::SetWidth, slotWidth, scaleTime);

    entry->IsMoveAnimation = true;
    const float way = std::abs(slot->Position().x - place.x);
    engine::MoveLocal(*entry->Root(), {}, std::max(way / moveSpeedV, ScrollSeconds))
        .OnComplete({ this, [this, entry] {
                         if (entry) {
                             entry->IsMoveAnimation = false;
                         }
                         RefreshHideOffScreen();
                     } });
}

} // namespace vistoro
