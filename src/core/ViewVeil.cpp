#include "core/ViewVeil.h"

#include "core/EngineExtensions.h"
#include "engine/anim/Tween.h"
#include "engine/app/App.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"

namespace vistoro {

namespace {

constexpr float FadeTime = 0.18f; // seconds

struct Veils {
    engine::Ref<ViewVeil> newest; // of those that have appeared
    engine::Ref<ViewVeil> leftBehind; // by a view that is gone
};

} // namespace

void ViewVeil::Describe(engine::Type<ViewVeil>& type)
{
    type.Base<Component>();
}

engine::Ref<engine::CanvasGroup> ViewVeil::Group() const
{
    return EngineExtensions::GetOrAddComponent<engine::CanvasGroup>(&GetObject());
}

void ViewVeil::Appear()
{
    auto& [newest, leftBehind] = engine::PerRun<Veils>();
    newest = this;
    outlivesView = false;
    const auto group = Group();
    engine::KillTweens(group);
    group->SetAlpha(leftBehind ? leftBehind->Group()->Alpha() : 0);
    if (leftBehind) {
        engine::Destroy(engine::Ref<engine::Object>(&leftBehind->GetObject()));
        leftBehind = nullptr;
    }
    engine::FadeTo(group, 1, FadeTime).SetEase(engine::Ease::InOutSine);
}

void ViewVeil::Disappear(float seconds)
{
    engine::KillTweens(Group());
    engine::FadeTo(Group(), 0, seconds).SetEase(engine::Ease::InOutSine);
}

void ViewVeil::OnViewDestroyed()
{
    if (!outlivesView) {
        return;
    }
    auto& [newest, leftBehind] = engine::PerRun<Veils>();
    const auto group = Group();
    if (newest && newest != engine::Ref<ViewVeil>(this)) {
        engine::KillTweens(newest->Group());
        newest->Group()->SetAlpha(1);
        return;
    }
    const engine::Ref<engine::Object> object(&GetObject());
    object->SetParent(object->Parent()->Parent(), false);
    newest = nullptr; // it is on its way out: no window that closes after it may light it up again
    leftBehind = this;
    group->SetInteractable(false);
    group->SetBlocksInput(false);
    engine::KillTweens(group);
    engine::FadeTo(group, 0, FadeTime).SetEase(engine::Ease::InOutSine).OnComplete({ this, [object] {
                                                                                        engine::Destroy(object);
                                                                                    } });
}

} // namespace vistoro
