#include "home/favorites/FavoritesFolderMainUIView.h"

#include "core/EngineExtensions.h"
#include "core/ViewAttribute.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "home/favorites/FavoritesItem.h"

namespace vistoro {

void FavoritesFolderMainUIView::Describe(engine::Type<FavoritesFolderMainUIView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("FavoritesFolderMainUIView"));
    type.Field("item", &FavoritesFolderMainUIView::item);
    type.Field("content", &FavoritesFolderMainUIView::content);
    type.Field("emptyHint", &FavoritesFolderMainUIView::emptyHint);
}

void FavoritesFolderMainUIView::OnShow(const ViewDatas&)
{
    const std::vector<FavoritesItemData> pictures = FavoritesFolderModel::GetAllMapFavoritesDataList();
    for (const FavoritesItemData& picture : pictures) {
        engine::Instantiate(item, content)->GetComponent<FavoritesItem>()->Show(picture);
    }
    EngineExtensions::UpdateActive(emptyHint, pictures.empty());
}

} // namespace vistoro
