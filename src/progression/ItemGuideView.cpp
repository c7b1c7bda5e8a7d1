#include "progression/ItemGuideView.h"

#include "core/ViewAttribute.h"
#include "engine/types/Type.h"
#include "widgets/TipShaderController.h"

namespace vistoro {

void ItemGuideView::Describe(engine::Type<ItemGuideView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/ItemGuideView"));
    type.Field("spotlight", &ItemGuideView::spotlight);
}

void ItemGuideView::Animation(const engine::Ref<engine::Object>& target, engine::Action completed)
{
    spotlight->ShowNoviceGuidanceHighLight(target, { this, &ItemGuideView::CloseSelf }, std::move(completed));
}

} // namespace vistoro
