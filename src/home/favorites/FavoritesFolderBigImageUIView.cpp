#include "home/favorites/FavoritesFolderBigImageUIView.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/ViewAttribute.h"
#include "engine/render/Screen.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "engine/ui/RectTransform.h"
#include "home/favorites/FavoritesFolderManager.h"
#include "home/favorites/TouchScaleController.h"
#include "home/finished/FinishedPicture.h"

#include <algorithm>

namespace vistoro {

using engine::Ref;

void FavoritesFolderBigImageUIView::Describe(engine::Type<FavoritesFolderBigImageUIView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("FavoritesFolderBigImageUIView"));
    type.Field("bigImage", &FavoritesFolderBigImageUIView::bigImage);
    type.Field("touchArea", &FavoritesFolderBigImageUIView::touchArea);
    type.Field("saveButton", &FavoritesFolderBigImageUIView::saveButton);
    type.Operation("OnSave", &FavoritesFolderBigImageUIView::OnSave);
}

void FavoritesFolderBigImageUIView::OnInitView()
{
    engine::Screen::Resized().Add({ this, &FavoritesFolderBigImageUIView::FillScreen });
}

void FavoritesFolderBigImageUIView::OnShow(const ViewDatas& datas)
{
    mapId = datas.Get<std::string>(0);
    noBanner.emplace();
    if (const Ref<MapPictureAsset> picture = ResourceSubstitutionManager::Instance().GetMapPictureAsset(mapId)) {
        picture->GetPictureAsset(
            { this, [this](const Ref<engine::Texture>& texture, const std::string&) { OnLoaded(texture); } });
    }
}

void FavoritesFolderBigImageUIView::OnLoaded(const Ref<engine::Texture>& texture)
{
    bigImage->SetTexture(texture);
    bigImage->SetEnabled(true);
    saveButton->SetActive(true);
    FillScreen();
}

/// With the picture, as in the level. It begins anew in the middle when the window changes its shape.
void FavoritesFolderBigImageUIView::FillScreen()
{
    const Ref<engine::Texture> texture = bigImage->GetTexture();
    if (!texture) {
        return;
    }
    const engine::Vector2 size { static_cast<float>(texture->Width()), static_cast<float>(texture->Height()) };
    const engine::Vector2 room = rect->Size();
    const Ref<engine::RectTransform> picture = engine::RectTransform::Of(&bigImage->GetObject());
    picture->SetSizeDelta(size * std::max(room.x / size.x, room.y / size.y));
    picture->SetLocalScale({ 1, 1, 1 });
    picture->SetAnchoredPosition({});
    touchArea->StartTouchScale(picture);
}

void FavoritesFolderBigImageUIView::OnClose()
{
    FinishedPicture::Release(mapId);
}

void FavoritesFolderBigImageUIView::OnSave()
{
    FavoritesFolderManager::Instance().SaveBigImage(mapId, bigImage->GetTexture(), Ref<engine::Object>(&GetObject()),
        FavoritesFolderManager::EMapDownloadResultFrom::collection);
}

} // namespace vistoro
