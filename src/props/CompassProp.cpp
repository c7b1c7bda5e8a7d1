#include "props/CompassProp.h"

#include "core/CoreEvents.h"
#include "core/EventMgr.h"
#include "data/CompassConfig.h"
#include "data/GameConfig.h"
#include "data/PlayerDataMgr.h"
#include "engine/anim/Tween.h"
#include "engine/scene/Template.h"
#include "engine/text/Label.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"
#include "level/LevelManager.h"
#include "props/CompassUIModel.h"
#include "props/CompassUIView.h"
#include "props/ReachForProp.h"
#include "services/Analytics.h"
#include "widgets/LevelScreen.h"
#include "widgets/PropButtonEvents.h"

namespace vistoro {

using engine::Object;
using engine::Ref;

namespace {

constexpr float ShakeSeconds = 0.5f, PulseSeconds = 0.25f; // one way

} // namespace

void CompassProp::Describe(engine::Type<CompassProp>& type)
{
    type.Base<engine::Component>();
    type.Field("bg", &CompassProp::bg);
    type.Field("freeFace", &CompassProp::freeFace);
    type.Field("countFace", &CompassProp::countFace);
    type.Field("addFace", &CompassProp::addFace);
    type.Field("timerFace", &CompassProp::timerFace);
    type.Field("countText", &CompassProp::countText);
    type.Field("timerText", &CompassProp::timerText);
    type.Field("compassUI", &CompassProp::compassUI);
    type.Operation("Use", &CompassProp::Use);
}

void CompassProp::OnCreate()
{
    EventMgr& events = EventMgr::Instance();
    events.AddListener<CompassCountChangedEvent>({ this, &CompassProp::OnCountChanged });
    events.AddListener<CompassDoScaleEvent>({ this, &CompassProp::DoScale });
    events.AddListener<CompassDoScaleSetCountTextEvent>({ this, &CompassProp::SetCountText });
    RefreshProp();
}

CompassPropState CompassProp::GetCompassPropState() const
{
    if (compass) {
        return CompassPropState::TimerState;
    }
    if (CompassUIModel::CompassIsFree()) {
        return CompassPropState::FreeState;
    }
    return PlayerDataMgr::Instance().CompassCount() > 0 ? CompassPropState::CountState : CompassPropState::AddState;
}

void CompassProp::Use()
{
    if (!IsAnythingHidden()) {
        return;
    }
    if (CompassUIModel::CompassIsFree()) {
        UseForFree();
    } else if (!compass && ReachForProp(PropsType::Compass)) {
        Begin();
        PlayerDataMgr::Instance().CostCompass(1);
    }
}

void CompassProp::UseForFree()
{
    if (!compass) {
        Analytics::CompassClick(LevelManager::Instance()->CurrentPlace(), Analytics::ELevelItemType::use);
        Begin();
    }
}

void CompassProp::Begin()
{
    Analytics::CompassUseSuccess(LevelManager::Instance()->CurrentPlace());
    const Ref<Object> screen(&LevelScreen::Current()->GetObject());
    compass = engine::Instantiate(compassUI, screen)->GetComponent<CompassUIView>();
    compass->GetObject().MoveToBack(); // below the bubble of the radar's button
    compass->Open(GameConfig::GetConfig<CompassConfig>()->duration_time, CompassUIModel::CompassIsShowGreenCircle(),
        { this, &CompassProp::OnCompassClosed });
    CompassUIModel::UsedCompassCounting();
    RefreshProp();
}

void CompassProp::OnCompassClosed()
{
    compass = {};
    RefreshProp();
}

void CompassProp::RefreshProp()
{
    const CompassPropState state = GetCompassPropState();
    freeFace->SetActive(state == CompassPropState::FreeState);
    countFace->SetActive(state == CompassPropState::CountState);
    addFace->SetActive(state == CompassPropState::AddState);
    timerFace->SetActive(state == CompassPropState::TimerState);
    countText->SetText(std::to_string(PlayerDataMgr::Instance().CompassCount()));
    engine::KillTweens(bg);
    bg->GetTransform().SetLocalScale({ 1, 1, 1 });
    if (state == CompassPropState::TimerState) {
        engine::ScaleTo(bg, 1.05f, ShakeSeconds).SetLoops(-1, engine::Loop::BackAndForth);
    }
}

void CompassProp::OnUpdate()
{
    if (compass && compass->SecondsLeft() != shownSeconds) {
        shownSeconds = compass->SecondsLeft();
        timerText->SetText(engine::Format("{}s", shownSeconds));
    }
}

/// A bought compass has landed; the button has shown the old count until now.
void CompassProp::DoScale(const CompassDoScaleEvent&)
{
    const Ref<Object> button(&GetObject());
    engine::KillTweens(button);
    GetTransform().SetLocalScale({ 1, 1, 1 });
    engine::Sequence()
        .Then(engine::ScaleTo(button, 0.85f, PulseSeconds))
        .Call({ this, &CompassProp::RefreshProp })
        .Then(engine::ScaleTo(button, 1, PulseSeconds));
}

void CompassProp::SetCountText(const CompassDoScaleSetCountTextEvent& event)
{
    countText->SetText(std::to_string(event.setCount));
}

} // namespace vistoro
