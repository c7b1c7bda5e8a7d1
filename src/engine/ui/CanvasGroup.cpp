#include "engine/ui/CanvasGroup.h"

#include "engine/types/Type.h"
#include "engine/ui/DrawingOrder.h"

namespace engine {

void CanvasGroup::Describe(Type<CanvasGroup>& type)
{
    type.Base<Component>();
    type.Field("alpha", &CanvasGroup::alpha);
    type.Field("interactable", &CanvasGroup::interactable);
    type.Field("blocksInput", &CanvasGroup::blocksInput);
}

void CanvasGroup::SetAlpha(float value)
{
    if (value != alpha) {
        alpha = value;
        DrawingOrder::MarkMoved();
    }
}

void CanvasGroup::SetFadesAlone(bool value)
{
    fadesAlone = value;
    DrawingOrder::MarkMoved();
}

CanvasGroup::State CanvasGroup::StateOf(const Object& object)
{
    State state;
    bool isAlone = false;
    for (const Object* above = &object; above != nullptr; above = above->ParentInTree()) {
        for (const auto& component : above->Components()) {
            if (!component->Exists()) {
                continue;
            }
            if (const auto* group = dynamic_cast<const CanvasGroup*>(component.get()); group && group->IsEnabled()) {
                state.alpha *= isAlone ? 1 : group->alpha;
                isAlone |= group->fadesAlone;
                state.interactable &= group->interactable;
                state.blocksInput &= group->blocksInput;
            } else if (dynamic_cast<const HitTester*>(component.get()) != nullptr) {
                state.interactable &= component->IsEnabled();
            }
        }
    }
    return state;
}

void CanvasGroup::OnEnable()
{
    DrawingOrder::MarkChanged();
}

void CanvasGroup::OnDisable()
{
    DrawingOrder::MarkChanged();
}

void HitTester::Describe(Type<HitTester>& type)
{
    type.Base<Component>();
}

void HitTester::OnEnable()
{
    DrawingOrder::MarkChanged();
}

} // namespace engine
