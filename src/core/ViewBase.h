#pragma once

#include "core/IView.h"
#include "engine/anim/Tween.h"
#include "engine/async/Routine.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class CanvasGroup;
class RectTransform;
} // namespace engine

namespace vistoro {

/// Base of every screen, popup and tip: a component on the root of the view's
/// template. It brings itself in and out; `ViewMgr` decides when. Subclasses name
/// their layer and animations and override the hooks at the end.
///
/// Requests that come while an animation runs are lost: a view that is asked to
/// close while it opens stays. Touches are swallowed for that time.
class ViewBase : public engine::Component, public IView {
public:
    static void Describe(engine::Type<ViewBase>& type);

    void CloseSelf() { Close(); }
    void Destroy(); ///< the view's object, at once
    /// Runs once, when the view has closed, after those that others have left here.
    void AddCloseAction(engine::Action action) { viewCloseActions.push_back(std::move(action)); }
    void SetViewClickable(bool canClick); ///< false: touches go through to what lies below
    void SetViewClickActive(bool isActive); ///< false: nothing reacts, and touches go through
    /// For what comes up or changes by itself: taps that are on their way were meant for what was here before.
    void SwallowFirstTaps(float seconds = 0.3f);
    static constexpr float WhileTapping = 0.6f; ///< for who taps fast, and often twice, when it comes

    engine::Ref<engine::CanvasGroup> ViewCanvasGroup();
    bool IsActived() const { return isActived; } ///< shown
    bool PlayAniamtion() const { return playAniamtion; } ///< on its way in or out

    bool DontDestroy() const override { return false; }

    // For `ViewMgr`.
    void InitView() override;
    void Show(const ViewDatas& datas) override;
    void Close() override;

    virtual void OnInitView() { } ///< once, before the first show
    virtual void OnShow(const ViewDatas&) { }
    virtual void OnClose() { }
    virtual void Back() { CloseSelf(); } ///< the back key, while this view is on top

protected:
    engine::RectTransform& AnimatedPanel() const; ///< the window, or the whole view
    /// Something that only some players see: without it, the window is as much lower.
    void ShowPart(const engine::Ref<engine::RectTransform>& part, bool isShown) const;

    engine::Ref<engine::RectTransform> rect; ///< of the view's root
    float viewAnimTime = 0.3f; ///< seconds, of both animations

private:
    void BeginAnimation();
    engine::Sequence AnimateShow();
    engine::Sequence AnimateClose();
    void OnShown();
    void OnCloseAnimated();
    void OnClosed();
    static void TellOfTopView();

    std::vector<engine::Action> viewCloseActions;
    engine::Ref<engine::CanvasGroup> viewCanvasGroup;
    engine::Ref<engine::RectTransform> RectAnimPanel; ///< what moves; none: the whole view
    engine::Vector2 viewInitAnchorPos; ///< where it rests
    engine::Tween viewSequence;
    engine::Routine swallowing;
    bool isActived = false;
    bool playAniamtion = false;
};

} // namespace vistoro
