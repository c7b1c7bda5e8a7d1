#include "home/favorites/FavoritesFolderMainUIView.h"

#include "core/EngineExtensions.h"
#include "core/ViewAttribute.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"
#include "home/favorites/FavoritesItem.h"

#include <algorithm>

namespace vistoro {

void FavoritesFolderMainUIView::Describe(engine::Type<FavoritesFolderMainUIView>& type)
{
    type.Base<ViewBase>();
    type.Attribute(ViewAttribute("FavoritesFolderMainUIView"));
    type.Field("row", &FavoritesFolderMainUIView::row);
    type.Field("rows", &FavoritesFolderMainUIView::rows);
    type.Field("emptyHint", &FavoritesFolderMainUIView::emptyHint);
}

void FavoritesFolderMainUIView::OnShow(const ViewDatas&)
{
    pictures = FavoritesFolderModel::GetAllMapFavoritesDataList();
    rows->SetSource(this);
    rows->Reload();
    EngineExtensions::UpdateActive(emptyHint, pictures.empty());
}

int FavoritesFolderMainUIView::CellCount(engine::RecyclingList&)
{
    return (static_cast<int>(pictures.size()) + FavoritesRow::Length - 1) / FavoritesRow::Length;
}

engine::Ref<engine::ListCell> FavoritesFolderMainUIView::CellFor(engine::RecyclingList& list, int index)
{
    const engine::Ref<engine::ListCell> cell = list.TakeCell(row);
    const std::span<const FavoritesItemData> all(pictures);
    const std::size_t first = static_cast<std::size_t>(index) * FavoritesRow::Length;
    dynamic_cast<FavoritesRow&>(*cell).Show(
        all.subspan(first, std::min<std::size_t>(FavoritesRow::Length, all.size() - first)));
    return cell;
}

} // namespace vistoro
