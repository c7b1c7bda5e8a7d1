#include "home/maps/MainFragmentView.h"

#include "core/GameTypes.h"
#include "engine/types/Type.h"
#include "home/maps/LevelGalleryViewFragmentChild.h"

namespace vistoro {

void MainFragmentView::Describe(engine::Type<MainFragmentView>& type)
{
    type.Base<ViewFragment>();
    type.Field("_firstView_FindIt", &MainFragmentView::_firstView_FindIt);
}

void MainFragmentView::OnInitView(const engine::Ref<ViewBase>& parent)
{
    ViewFragment::OnInitView(parent);
    _firstView_FindIt->InitView(ELevelType::Find_It, {});
    _firstView_FindIt->IsShowing = true;
}

void MainFragmentView::OnShow()
{
    ViewFragment::OnShow();
    _firstView_FindIt->ShowView();
}

void MainFragmentView::RefreshView()
{
    _firstView_FindIt->RefreshView();
}

void MainFragmentView::OnClose()
{
    ViewFragment::OnClose();
    _firstView_FindIt->CloseView();
}

} // namespace vistoro
