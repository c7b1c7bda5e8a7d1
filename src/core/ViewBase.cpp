#include "core/ViewBase.h"

#include "core/CoreEvents.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/MusicManager.h"
#include "core/ViewMgr.h"
#include "core/ViewVeil.h"
#include "engine/app/App.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

using engine::Ease;
using engine::Sequence;
using engine::Vector3;

namespace {

constexpr float MoveFadeWay = 300; // canvas units
constexpr float SlideInWay = 360;

/// Only a view's own: what lies deeper belongs to a part that comes and goes by itself.
engine::Ref<ViewVeil> VeilOf(const engine::Object& view)
{
    for (const auto& child : view.Children()) {
        if (const auto veil = child->GetComponent<ViewVeil>()) {
            return veil;
        }
    }
    return {};
}

const Vector3 Tall { 0.9f, 1.1f, 1 }, Wide { 1.1f, 0.9f, 1 }, Normal { 1, 1, 1 }, Nothing { 0, 0, 0 };

} // namespace

void ViewBase::Describe(engine::Type<ViewBase>& type)
{
    type.Base<Component>();
    type.Field("viewAnimTime", &ViewBase::viewAnimTime);
    type.Field("RectAnimPanel", &ViewBase::RectAnimPanel);
    type.Operation("CloseSelf", &ViewBase::CloseSelf);
}

engine::Ref<engine::CanvasGroup> ViewBase::ViewCanvasGroup()
{
    if (!viewCanvasGroup) {
        viewCanvasGroup = EngineExtensions::GetOrAddComponent<engine::CanvasGroup>(&GetObject());
    }
    return viewCanvasGroup;
}

void ViewBase::Destroy()
{
    if (const auto veil = VeilOf(GetObject())) {
        veil->OnViewDestroyed();
    }
    engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
}

void ViewBase::SetViewClickable(bool canClick)
{
    ViewCanvasGroup()->SetBlocksInput(canClick);
}

void ViewBase::SetViewClickActive(bool isActive)
{
    ViewCanvasGroup()->SetInteractable(isActive);
    ViewCanvasGroup()->SetBlocksInput(isActive);
}

void ViewBase::SwallowFirstTaps(float seconds)
{
    const auto touches = EngineExtensions::GetOrAddComponent<engine::HitTester>(&GetObject());
    touches->SetEnabled(false);
    swallowing.Stop(); // the latest call counts
    swallowing = EngineExtensions::StartDelayed(*this, seconds, [touches] { touches->SetEnabled(true); });
}

engine::RectTransform& ViewBase::AnimatedPanel() const
{
    return RectAnimPanel ? *RectAnimPanel : *rect;
}

void ViewBase::ShowPart(const engine::Ref<engine::RectTransform>& part, bool isShown) const
{
    if (isShown != part->GetObject().IsActive()) {
        part->GetObject().SetActive(isShown);
        const float height = part->Size().y;
        engine::RectTransform& window = AnimatedPanel();
        window.SetSizeDelta(window.SizeDelta() + engine::Vector2 { 0, isShown ? height : -height });
    }
}

void ViewBase::InitView()
{
    rect = engine::RectTransform::Of(&GetObject());
    viewInitAnchorPos = AnimatedPanel().AnchoredPosition();
    OnInitView();
}

void ViewBase::Show(const ViewDatas& datas)
{
    if (playAniamtion || isActived) {
        return;
    }
    isActived = true;
    GetObject().MoveToFront();
    // A view that fails here shows what it has, so that the player can close it.
    engine::App::Guard([&] { OnShow(datas); });
    if (playAniamtion || !isActived) {
        return; // it had nothing to show and closed itself
    }

    BeginAnimation();
    if (const auto veil = VeilOf(GetObject())) {
        veil->Appear();
    }
    if (ViewShow() == EViewShow::None) {
        OnShown();
    } else {
        viewSequence = AnimateShow().OnComplete({ this, &ViewBase::OnShown });
    }
    TellOfTopView();
}

void ViewBase::BeginAnimation()
{
    viewSequence.Kill();
    playAniamtion = true;
}

Sequence ViewBase::AnimateShow()
{
    const auto group = ViewCanvasGroup();
    engine::RectTransform& panel = AnimatedPanel();
    const Sequence moves;
    EngineExtensions::SetData(group, 1, false, true);
    switch (ViewShow()) {
    case EViewShow::None:
        break;
    case EViewShow::Fade:
        engine::KillTweens(group);
        group->SetAlpha(0);
        return moves.Then(engine::FadeTo(group, 1, viewAnimTime).SetEase(Ease::InQuad));
    case EViewShow::Scale:
        panel.SetLocalScale(Nothing);
        return moves.Then(engine::ScaleTo(panel, Tall, viewAnimTime).SetEase(Ease::InOutSine))
            .Then(engine::ScaleTo(panel, Wide, viewAnimTime / 2).SetEase(Ease::InOutSine))
            .Then(engine::ScaleTo(panel, Normal, viewAnimTime / 2).SetEase(Ease::InOutSine));
    case EViewShow::MoveFade:
        group->SetAlpha(0);
        panel.SetAnchoredPosition(viewInitAnchorPos - engine::Vector2 { 0, MoveFadeWay });
        return moves.Then(engine::MoveAnchoredY(panel, viewInitAnchorPos.y, viewAnimTime))
            .With(engine::FadeTo(group, 1, viewAnimTime));
    case EViewShow::DownMove:
        panel.SetAnchoredPosition(viewInitAnchorPos - engine::Vector2 { 0, panel.Size().y });
        return moves.Then(engine::MoveAnchoredY(panel, viewInitAnchorPos.y, viewAnimTime));
    case EViewShow::Shake:
        panel.SetLocalScale({ 0.95f, 0.95f, 0.95f });
        return moves.Then(engine::ScaleTo(panel, 1, 0.3f).SetEase(Ease::InOutSine))
            .Then(engine::ScaleTo(panel, 0.95f, 0.3f).SetEase(Ease::InOutSine))
            .Then(engine::ScaleTo(panel, 1, 0.2f).SetEase(Ease::InOutSine));
    case EViewShow::RTL:
        panel.SetAnchoredPosition(viewInitAnchorPos + engine::Vector2 { SlideInWay, 0 });
        return moves.Then(engine::MoveAnchoredX(panel, viewInitAnchorPos.x, viewAnimTime)
                              .SetEase(MusicManager::Instance()->GetRTLCurve()));
    }
    return moves;
}

void ViewBase::OnShown()
{
    EngineExtensions::Enable(ViewCanvasGroup());
    playAniamtion = false;
}

void ViewBase::Close()
{
    if (playAniamtion || !isActived) {
        return;
    }
    engine::App::Guard([this] { OnClose(); });
    BeginAnimation();
    EngineExtensions::SetData(ViewCanvasGroup(), 1, false, true);
    if (const auto veil = VeilOf(GetObject())) {
        veil->Disappear(viewAnimTime);
    }
    if (ViewClose() == EViewClose::None) {
        OnClosed();
    } else {
        viewSequence = AnimateClose().OnComplete({ this, &ViewBase::OnCloseAnimated });
    }
}

Sequence ViewBase::AnimateClose()
{
    const auto group = ViewCanvasGroup();
    engine::RectTransform& panel = AnimatedPanel();
    const Sequence moves;
    switch (ViewClose()) {
    case EViewClose::None:
        break;
    case EViewClose::Fade:
        engine::KillTweens(group);
        return moves.Then(engine::FadeTo(group, 0, viewAnimTime).SetEase(Ease::OutQuad));
    case EViewClose::Scale:
        panel.SetLocalScale(Normal);
        return moves.Then(engine::ScaleTo(panel, Wide, viewAnimTime / 2).SetEase(Ease::InOutSine))
            .Then(engine::ScaleTo(panel, Tall, viewAnimTime / 2).SetEase(Ease::InOutSine))
            .Then(engine::ScaleTo(panel, Nothing, viewAnimTime).SetEase(Ease::InOutSine));
    case EViewClose::MoveFade:
        return moves.Then(engine::MoveAnchoredY(panel, viewInitAnchorPos.y + MoveFadeWay, viewAnimTime))
            .With(engine::FadeTo(group, 0, viewAnimTime));
    case EViewClose::DownMove:
        return moves.Then(engine::MoveAnchoredY(panel, viewInitAnchorPos.y - panel.Size().y, viewAnimTime));
    }
    return moves;
}

void ViewBase::OnCloseAnimated()
{
    // Back to rest what the animation has moved: a kept view opens from there.
    switch (ViewClose()) {
    case EViewClose::None:
    case EViewClose::Fade:
        break;
    case EViewClose::Scale:
        AnimatedPanel().SetLocalScale(Normal);
        break;
    case EViewClose::MoveFade:
    case EViewClose::DownMove:
        AnimatedPanel().SetAnchoredPosition(viewInitAnchorPos);
        break;
    }
    OnClosed();
}

void ViewBase::OnClosed()
{
    EngineExtensions::Disable(ViewCanvasGroup());
    playAniamtion = false;
    isActived = false;
    // Whatever an action does, the others run, and this view leaves the manager's tables.
    for (const engine::Action& action : std::exchange(viewCloseActions, {})) {
        engine::App::Guard(action);
    }
    ViewMgr::Instance()->RemoveView(this, DontDestroy());
    TellOfTopView();
}

void ViewBase::TellOfTopView()
{
    if (const auto top = ViewMgr::GetTopView()) {
        EventMgr::Instance().Raise(ViewChange(top));
    }
}

} // namespace vistoro
