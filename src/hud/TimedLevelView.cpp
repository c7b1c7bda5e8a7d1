#include "hud/TimedLevelView.h"

#include "core/EventMgr.h"
#include "core/ViewMgr.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "hud/ClickedSuccessLabel.h"
#include "hud/LevelBanner.h"
#include "hud/LevelClock.h"
#include "level/LevelManager.h"
#include "level/MapLevelBase.h"
#include "props/MagnifiersProp.h"
#include "store/BannerManager.h"
#include "store/LevelStoreView.h"
#include "store/StoreDoor.h"
#include "widgets/LevelProgressItem.h"
#include "widgets/MoveEffect.h"
#include "widgets/SuccessEffect.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float CountTime = 0.2f; // seconds until the count shows a find

} // namespace

void TimedLevelView::Describe(engine::Type<TimedLevelView>& type)
{
    type.Base<LevelViewBase>();
    type.Field("collectedTransform", &TimedLevelView::collectedTransform);
    type.Field("levelProgressItem", &TimedLevelView::levelProgressItem);
    type.Field("clickedSuccessLabel", &TimedLevelView::clickedSuccessLabel);
    type.Field("magnifiersProp", &TimedLevelView::magnifiersProp);
    type.Field("clock", &TimedLevelView::clock);
    type.Field("moveEffect", &TimedLevelView::moveEffect);
    type.Field("roundImage", &TimedLevelView::roundImage);
    type.Field("numText", &TimedLevelView::numText);
    type.Field("levelNameText", &TimedLevelView::levelNameText);
    type.Field("countedImage", &TimedLevelView::countedImage);
    type.Field("successEffect", &TimedLevelView::successEffect);
    type.Field("effectParent", &TimedLevelView::effectParent);
    type.Field("endPos", &TimedLevelView::endPos);
    type.Operation("OnHome", &TimedLevelView::OnHome);
    type.Operation("OnStore", &TimedLevelView::OnStore);
}

Ref<engine::RectTransform> TimedLevelView::CollectedTransform() const
{
    return engine::RectTransform::Of(Ref<Object>(&collectedTransform->GetObject()));
}

Ref<Object> TimedLevelView::MagnifierButton() const
{
    return &magnifiersProp->GetObject();
}

void TimedLevelView::OnInitView()
{
    LevelViewBase::OnInitView();
    magnifiersProp->InitPropPanel();
    levelProgressItem->InitItem(true);
}

void TimedLevelView::OnShow(const ViewDatas& datas)
{
    LevelViewBase::OnShow(datas);
    EventMgr::Instance().AddListener<StoreVisitEvent>({ this, &TimedLevelView::OnStoreVisit });
    moveEffect->ResetPos();
    UpBanner();
    BannerManager::Instance()->ShowBanner();
    LevelManager::Instance()->TryStartPropertyHintTime();
}

void TimedLevelView::BeginClock(float seconds)
{
    clock->Begin(seconds, { this, &TimedLevelView::OnTimeOut });
}

void TimedLevelView::ShowCount(int found, int all)
{
    isComplete = found >= all;
    if (isComplete) {
        clock->PauseTime(); // won in time: it must not run out before the player is told
    }
    const float part = all > 0 ? static_cast<float>(found) / static_cast<float>(all) : 1;
    const std::string text = engine::Format("{0}/{1}", found, all);
    numText->SetText(text);
    levelProgressItem->UpdateProgress(text);
    levelProgressItem->UpdateFillAmount(part);
    engine::KillTweens(roundImage);
    engine::Animate(roundImage, &engine::Image::FillAmount, &engine::Image::SetFillAmount, part, CountTime)
        .OnComplete({ this, [this] {
                         if (isComplete) {
                             OnComplete();
                         }
                     } });
}

void TimedLevelView::ShowEffect(const Ref<engine::Sprite>& sprite, engine::Vector2 place)
{
    const bool isUp = collectedTransform->IsUp();
    const Ref<Object> flight = engine::Instantiate(successEffect, effectParent);
    const engine::Transform& goal = isUp ? endPos->GetTransform() : levelProgressItem->GetTransform();
    flight->GetComponent<SuccessEffect>()->ShowEffect(
        sprite, place, goal.Position().XY(), isUp, { this, [this, isUp] {
                                                        if (!isUp) {
                                                            levelProgressItem->ShowScaleAnimation();
                                                        }
                                                    } });
}

void TimedLevelView::ShowLabel(const FoundThing& thing)
{
    clickedSuccessLabel->ShowLabel(thing, Shell()->MapLevelBase()->GetItemName(thing.name));
}

bool TimedLevelView::ShowsProgressAt(const engine::Vector2& pixel) const
{
    return !collectedTransform->IsUp() // else the badge is hidden
        && engine::RectTransform::Of(Ref<Object>(&levelProgressItem->GetObject()))->ContainsScreenPoint(pixel);
}

void TimedLevelView::UpBanner()
{
    collectedTransform->Up();
}

void TimedLevelView::DownBanner()
{
    collectedTransform->Down();
}

void TimedLevelView::OnHome()
{
    ShowOver(ExitView());
}

void TimedLevelView::OnStore()
{
    ShowOver(engine::TypeOf<LevelStoreView>());
}

bool TimedLevelView::IsOver() const
{
    return isComplete || clock->IsTimeOut();
}

void TimedLevelView::ShowOver(const engine::TypeInfo& view, ViewDatas datas)
{
    if (!IsOver()) {
        clock->PauseTime();
        ViewMgr::Instance()->ShowView(
            view, { .data = std::move(datas), .closed = { this, &TimedLevelView::ContinueTime } });
    }
}

void TimedLevelView::OnStoreVisit(const StoreVisitEvent& event)
{
    event.isInside ? clock->PauseTime() : ContinueTime();
}

void TimedLevelView::ContinueTime()
{
    if (!isComplete) {
        clock->ContinueTime();
    }
}

// The magnifier.

void TimedLevelView::SetDisableADButton(bool isInteractable)
{
    magnifiersProp->SetDisablePropButton(isInteractable);
}

} // namespace vistoro
