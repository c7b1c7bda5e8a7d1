#include "core/ViewVeil.h"

#include "engine/anim/Tween.h"
#include "engine/app/App.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"

namespace vistoro {

namespace {

constexpr float FadeTime = 0.18f; // seconds

struct Veils {
    engine::Ref<ViewVeil> newest; // of those whose windows are open
    engine::Ref<ViewVeil> leaving; // the darkest one that goes, with its view or after it
};

} // namespace

void ViewVeil::Describe(engine::Type<ViewVeil>& type)
{
    type.Base<Component>();
    type.Field("isPage", &ViewVeil::isPage);
}

/// Clear at first. It fades alone, since a view that fades as a whole would take the dark along.
engine::Ref<engine::CanvasGroup> ViewVeil::Group() const
{
    if (const auto present = GetComponent<engine::CanvasGroup>()) {
        return present;
    }
    const auto group = GetObject().AddComponent<engine::CanvasGroup>();
    group->SetFadesAlone(true);
    group->SetAlpha(0);
    return group;
}

float ViewVeil::Dark() const
{
    return Group()->Alpha();
}

void ViewVeil::SetDark(float part)
{
    engine::KillTweens(Group());
    Group()->SetAlpha(part);
}

void ViewVeil::Fade(float part, float seconds)
{
    engine::KillTweens(Group());
    const engine::Tween fade = engine::FadeTo(Group(), part, seconds).SetEase(engine::Ease::InOutSine);
    if (isLeftBehind) {
        fade.OnComplete([object = engine::Ref<engine::Object>(&GetObject())] { engine::Destroy(object); });
    }
}

void ViewVeil::Dim(float part, float seconds)
{
    if (isOpen) {
        seconds > 0 ? Fade(part, seconds) : SetDark(part);
    }
}

void ViewVeil::Appear()
{
    auto& [newest, leaving] = engine::PerRun<Veils>();
    newest = this;
    isOpen = true;
    if (const engine::Ref<ViewVeil> last = std::exchange(leaving, {})) {
        last->HandOver(*this);
    }
    Fade(1, FadeTime);
}

void ViewVeil::Disappear(float seconds)
{
    auto& [newest, leaving] = engine::PerRun<Veils>();
    isOpen = false;
    if (newest && newest != engine::Ref<ViewVeil>(this)) { // the next window has come already
        HandOver(*newest);
    } else {
        newest = nullptr; // no window that closes after it may light it up again
        if (!leaving || leaving->Dark() <= Dark()) {
            leaving = this;
        }
    }
    Fade(0, seconds);
}

/// They change places, and together they stay as dark as they are. Different ones fade across instead.
void ViewVeil::HandOver(ViewVeil& next)
{
    const float dark = Dark(), nextDark = next.Dark();
    if (dark <= nextDark || isPage || next.isPage
        || GetComponent<engine::Image>()->GetColor() != next.GetComponent<engine::Image>()->GetColor()) {
        return;
    }
    SetDark(nextDark);
    Fade(0, FadeTime);
    next.SetDark(dark);
    next.Fade(1, FadeTime);
}

void ViewVeil::OnViewDestroyed()
{
    if (Dark() == 0) {
        return;
    }
    const engine::Ref<engine::Object> object(&GetObject()), view = object->Parent();
    if (isPage) {
        for (const engine::Ref<engine::Object>& part : view->Children()) {
            if (part != object) {
                part->SetParent(object, false);
            }
        }
    }
    object->SetParent(view->Parent(), false);
    object->SetSiblingIndex(view->SiblingIndex()); // windows that lie over it stay there
    Group()->SetInteractable(false);
    Group()->SetBlocksInput(false);
    isLeftBehind = true;
    Fade(0, FadeTime);
}

} // namespace vistoro
