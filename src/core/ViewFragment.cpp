#include "core/ViewFragment.h"

#include "core/CoreEvents.h"
#include "core/EngineExtensions.h"
#include "core/EventMgr.h"
#include "core/ViewBase.h"
#include "engine/types/Type.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace vistoro {

void ViewFragment::Describe(engine::Type<ViewFragment>& type)
{
    type.Base<Component>();
}

void ViewFragment::OnInitView(const engine::Ref<ViewBase>& parent)
{
    parentView = parent;
    rectFragment = engine::RectTransform::Of(&GetObject());
    canvasGroup = EngineExtensions::GetOrAddComponent<engine::CanvasGroup>(&GetObject());
}

void ViewFragment::SetCanvasShow(bool isShown)
{
    canvasGroup->SetAlpha(isShown ? 1 : 0);
}

void ViewFragment::OnShow()
{
    SetCanvasShow(true);
    SetCurrentScreen();
}

void ViewFragment::OnClose()
{
    SetCanvasShow(false);
}

void ViewFragment::SetCurrentScreen() const
{
    EventMgr::Instance().Raise(ScreenChange(ScreenName(), ClassName()));
}

void ViewFragmentChild::Describe(engine::Type<ViewFragmentChild>& type)
{
    type.Base<Component>();
}

void ViewFragmentChild::InitView(ELevelType type, engine::Vector2 size)
{
    levelType = type;
    engine::RectTransform::Of(&GetObject())->SetSizeDelta(size);
}

} // namespace vistoro
