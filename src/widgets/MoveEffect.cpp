#include "widgets/MoveEffect.h"

#include "core/EventMgr.h"
#include "engine/types/Failure.h"
#include "engine/types/Type.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"

#include <algorithm>
#include <cmath>

namespace vistoro {

using engine::Rect;
using engine::Tween;
using engine::Vector3;

namespace {

constexpr float HiddenFactor = -3; // of the way from the edge to the column's middle
constexpr float ArrivedWithin = 0.01f; // world units
constexpr int FramesUntilReady = 2;

} // namespace

void MoveEffect::Describe(engine::Type<MoveEffect>& type)
{
    type.Base<Component>();
    type.Field("standardRectView", &MoveEffect::standardRectView);
    type.Field("topOffset", &MoveEffect::topOffset);
    type.Field("centerLineOffset", &MoveEffect::centerLineOffset);
    type.Field("itemSpace", &MoveEffect::itemSpace);
    type.Field("moveTime", &MoveEffect::moveTime);
    type.Field("lefts", &MoveEffect::lefts);
    type.Field("rights", &MoveEffect::rights);
}

void MoveEffect::SortItemClassLeft::Describe(engine::Type<SortItemClassLeft>& type)
{
    type.Field("transform", &SortItemClassLeft::transform);
    type.Field("sort", &SortItemClassLeft::sort);
}

void MoveEffect::SortItemClassRight::Describe(engine::Type<SortItemClassRight>& type)
{
    type.Field("transform", &SortItemClassRight::transform);
    type.Field("sort", &SortItemClassRight::sort);
}

void MoveEffect::OnCreate()
{
    for (const SortItemClassLeft& left : lefts) {
        AddTransform(left.transform, left.sort);
    }
    for (const SortItemClassRight& right : rights) {
        AddTransform(right.transform, right.sort);
    }
    EventMgr::Instance().AddListener<MoveEffectRemoveTransform>({ this, &MoveEffect::OnRemove });
}

void MoveEffect::OnStart()
{
    StartRoutine(BecomeReady());
}

engine::Task<> MoveEffect::BecomeReady()
{
    co_await engine::Frames(FramesUntilReady);
    isRead = true;
}

void MoveEffect::AddTo(Column& column, const Widget& item, int slot)
{
    if (std::ranges::none_of(column, [&](const auto& entry) { return entry.second == item; })) {
        column[slot] = item;
    }
    SetPos(item, true);
    PlaceAgain(column, item);
}

void MoveEffect::OnRemove(const MoveEffectRemoveTransform& event)
{
    const Widget& item = event.item;
    for (Column* column : { &sortedListLeft, &sortedListRight }) {
        std::erase_if(*column, [&](const auto& entry) { return entry.second == item; });
    }
    itemStatus.erase(item);
    StopMoves(item);
    DeleteNull();
    PlaceAgain(sortedListLeft);
    PlaceAgain(sortedListRight);
}

const MoveEffect::Column* MoveEffect::ColumnOf(const Widget& item) const
{
    for (const Column* column : { &sortedListLeft, &sortedListRight }) {
        if (std::ranges::any_of(*column, [&](const auto& entry) { return entry.second == item; })) {
            return column;
        }
    }
    return nullptr;
}

Vector3 MoveEffect::GetWorldSpacePosition(const Widget& item, bool isShow) const
{
    engine::Layout::Rebuild(&standardRectView->GetObject()); // heights may have changed in this frame
    return SlotPosition(item, isShow);
}

Vector3 MoveEffect::SlotPosition(const Widget& item, bool isShow) const
{
    const Column* column = ColumnOf(item);
    if (column == nullptr) {
        return {};
    }
    float down = topOffset;
    for (const auto& [slot, widget] : *column) { // inactive ones keep their room
        const float height = widget ? widget->Size().y : 0;
        if (widget == item) {
            down += height / 2;
            break;
        }
        down += height + itemSpace;
    }
    const float inwards = centerLineOffset * (isShow ? 1 : HiddenFactor);
    const Rect& area = standardRectView->GetRect();
    const float x = column == &sortedListLeft ? area.x + inwards : area.Right() - inwards;
    return standardRectView->ToWorld({ x, area.Top() - down });
}

MoveEffect::ShowType MoveEffect::GetTransformShowType(const Widget& item) const
{
    if (ColumnOf(item) == nullptr) {
        throw engine::InvalidOperation("the widget stands in neither column");
    }
    const auto isAt = [&](bool isShow) {
        return std::abs(item->Position().x - GetWorldSpacePosition(item, isShow).x) < ArrivedWithin;
    };
    return isAt(true) ? ShowType::show : isAt(false) ? ShowType::hid : ShowType::center;
}

void MoveEffect::SetTransformPos(const Widget& item, bool isShow)
{
    if (ColumnOf(item) != nullptr) {
        SetPos(item, isShow);
    }
}

void MoveEffect::SetPos(const Widget& item, bool isShow)
{
    if (isRead) {
        Place(item, isShow);
    } else {
        StartRoutine(PlaceWhenReady(item, isShow));
    }
}

engine::Task<> MoveEffect::PlaceWhenReady(Widget item, bool isShow)
{
    co_await engine::Frames(FramesUntilReady);
    if (ColumnOf(item) != nullptr) { // it may have been closed meanwhile
        Place(item, isShow);
    }
}

void MoveEffect::Place(const Widget& item, bool isShow)
{
    slides[item].Kill(); // its goal is the slot's old place
    item->SetPosition(GetWorldSpacePosition(item, isShow));
    itemStatus[item] = isShow;
}

void MoveEffect::PlaceAgain(const Column& column, const Widget& except)
{
    for (const auto& [slot, item] : column) {
        if (!item || item == except || aloneMoveTransforms.contains(item)) {
            continue;
        }
        const auto status = itemStatus.find(item);
        SetPos(item, dontOverallMove.contains(item) && status != itemStatus.end() ? status->second : overalIsShow);
    }
}

Tween MoveEffect::Slide(const Widget& item, bool isShow)
{
    engine::KillTweens(item);
    const engine::Vector2 place = item->AnchoredPositionAt(GetWorldSpacePosition(item, isShow));
    slides[item] = engine::MoveAnchored(item, place, moveTime).SetTarget(this); // holds in a window of any shape
    return slides[item];
}

void MoveEffect::OverallMove(bool isShow)
{
    DeleteNull();
    if (isShow == overalIsShow) {
        return;
    }
    overalIsShow = isShow;
    for (const Column* column : { &sortedListLeft, &sortedListRight }) {
        for (const auto& [slot, item] : *column) {
            if (!aloneMoveTransforms.contains(item) && !dontOverallMove.contains(item)) {
                Slide(item, isShow);
            }
        }
    }
}

void MoveEffect::ItemMoveInScreen(const Widget& item)
{
    DeleteNull();
    Slide(item, true);
}

void MoveEffect::ItemMoveOutScreen(const Widget& item)
{
    DeleteNull();
    Slide(item, false);
}

void MoveEffect::OnlyItemMove(const Widget& item, bool isShow, engine::Action action, float returnTime)
{
    DeleteNull();
    if (ColumnOf(item) == nullptr) {
        return;
    }
    StopMoves(item);
    engine::KillTweens(item);
    const auto arrive = [this, item, action = std::move(action), returnTime] {
        ReturnAfter(item, returnTime); // first, since the action may move the widget on
        action();
    };
    if (GetTransformShowType(item) == (isShow ? ShowType::show : ShowType::hid)) {
        arrive();
    } else {
        aloneMoveTransforms[item] = Slide(item, isShow).OnComplete({ this, arrive });
    }
}

void MoveEffect::ReturnAfter(const Widget& item, float seconds)
{
    const auto joinTheOthers = [this, item] {
        aloneMoveTransforms.erase(item);
        // One that stays moves too, if others have come or gone above it.
        if (ColumnOf(item) != nullptr
            && (item->Position() - GetWorldSpacePosition(item, overalIsShow)).Length() > ArrivedWithin) {
            Slide(item, overalIsShow);
        }
    };
    aloneMoveTransforms[item] = engine::Sequence().Pause(seconds).SetTarget(this).OnComplete({ this, joinTheOthers });
}

bool MoveEffect::IsShow(const Widget& item)
{
    DeleteNull();
    return aloneMoveTransforms.contains(item) ? GetTransformShowType(item) == ShowType::show : overalIsShow;
}

void MoveEffect::StopMoves(const Widget& item)
{
    for (PerWidget<Tween>* tweens : { &aloneMoveTransforms, &slides }) {
        if (const auto running = tweens->find(item); running != tweens->end()) {
            running->second.Kill();
            tweens->erase(running);
        }
    }
}

void MoveEffect::ResetPos()
{
    DeleteNull();
    for (const auto& [item, tween] : aloneMoveTransforms) {
        tween.Kill();
    }
    aloneMoveTransforms.clear();
    for (const Column* column : { &sortedListLeft, &sortedListRight }) {
        for (const auto& [slot, item] : *column) {
            engine::KillTweens(item);
        }
    }
    overalIsShow = true;
}

void MoveEffect::DeleteNull()
{
    for (Column* column : { &sortedListRight, &sortedListLeft }) {
        std::erase_if(*column, [](const auto& entry) { return !entry.second; });
    }
    // Whoever stops all tweens of a widget ends its move alone, too.
    const auto isOver = [](const auto& entry) { return !entry.first || !entry.second.IsPlaying(); };
    std::erase_if(aloneMoveTransforms, isOver);
    std::erase_if(slides, isOver);
    std::erase_if(dontOverallMove, [](const Widget& item) { return !item; });
    std::erase_if(itemStatus, [](const auto& entry) { return !entry.first; });
}

} // namespace vistoro
