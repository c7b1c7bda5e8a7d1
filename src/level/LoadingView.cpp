#include "level/LoadingView.h"

#include "core/ViewAttribute.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/types/Type.h"
#include "widgets/RotateSelf.h"

namespace vistoro {

void LoadingView::Describe(engine::Type<LoadingView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("Views/LoadingView", true));
    type.Field("text", &LoadingView::text);
    type.Field("image", &LoadingView::image);
    type.Field("bgImage", &LoadingView::bgImage);
    type.Field("rotateSelf", &LoadingView::rotateSelf);
    type.Field("skeletonGraphic", &LoadingView::skeletonGraphic);
}

void LoadingView::SetSignShown(bool isShown)
{
    rotateSelf->SetRotate(isShown);
    text->SetActive(isShown);
    image->SetActive(isShown);
    bgImage->SetActive(isShown);
}

void LoadingView::OnShow(const ViewDatas&)
{
    SetSignShown(true);
    skeletonGraphic->Play(0, "close", false)->ended.Add({ this, [this] {
                                                             auto waiting = covered;
                                                             covered.Clear();
                                                             waiting();
                                                         } });
}

void LoadingView::CloseLoading()
{
    SetSignShown(false);
    skeletonGraphic->Play(0, "open", false)->ended.Add({ this, &LoadingView::CloseSelf });
}

} // namespace vistoro
