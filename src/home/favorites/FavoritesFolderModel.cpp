#include "home/favorites/FavoritesFolderModel.h"

#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"

#include <ranges>

namespace vistoro {

std::vector<FavoritesItemData> FavoritesFolderModel::GetAllMapFavoritesDataList()
{
    std::vector<FavoritesItemData> pictures;
    for (const EMainType kind : { EMainType::Advanced, EMainType::Free }) {
        for (const std::string& map : MainMapListViewManager::Instance().GetShowMapList(kind) | std::views::reverse) {
            if (IsPassMap(map)) {
                pictures.push_back({ map, kind == EMainType::Advanced });
            }
        }
    }
    return pictures;
}

bool FavoritesFolderModel::IsPassMap(const std::string& mapId)
{
    return PlayerDataMgr::Instance().playerData->IsMapPassed(ELevelType::Find_It, mapId);
}

} // namespace vistoro
