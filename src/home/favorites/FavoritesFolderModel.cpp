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
    // Asked without `IsMapPassed`, which would count every map of the lists as reached.
    const PlayerMapInfo* info = PlayerDataMgr::Instance().playerData->PlayerMapInfos.Find(mapId);
    return info != nullptr && info->mainPass > 0;
}

} // namespace vistoro
