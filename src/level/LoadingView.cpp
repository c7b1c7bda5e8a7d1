#include "level/LoadingView.h"

#include "core/ViewAttribute.h"
#include "engine/anim/SkeletonGraphic.h"
#include "engine/render/Screen.h"
#include "engine/types/Type.h"
#include "engine/ui/RectTransform.h"
#include "widgets/RotateSelf.h"

#include <algorithm>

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

void LoadingView::OnInitView()
{
    engine::Screen::Resized().Add({ this, &LoadingView::ReachAcrossScreen });
}

void LoadingView::OnShow(const ViewDatas&)
{
    SetSignShown(true);
    ReachAcrossScreen();
    skeletonGraphic->Play(0, "close", false)->ended.Add({ this, [this] {
                                                             auto waiting = covered;
                                                             covered.Clear();
                                                             waiting();
                                                         } });
}

/// The clouds cover a window as tall as their frame. In a taller one they are larger.
void LoadingView::ReachAcrossScreen()
{
    const float frame = engine::RectTransform::Of(&skeletonGraphic->GetObject())->Size().y;
    const float scale = std::max(1.0f, rect->Size().y / frame);
    skeletonGraphic->GetTransform().SetLocalScale({ scale, scale, 1 });
}

void LoadingView::CloseLoading()
{
    SetSignShown(false);
    skeletonGraphic->Play(0, "open", false)->ended.Add({ this, &LoadingView::CloseSelf });
}

} // namespace vistoro
