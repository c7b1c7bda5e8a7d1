#include "home/maps/MapListView.h"

#include "content/ResourceSubstitutionManager.h"
#include "data/GameGlobalData.h"
#include "data/MainMapListViewManager.h"
#include "data/PlayerDataMgr.h"
#include "engine/types/Type.h"
#include "home/maps/LevelRowView.h"
#include "home/maps/MapSlots.h"
#include "home/maps/ScrollerTopBottomButton.h"

#include <algorithm>

namespace vistoro {

void MapListView::Describe(engine::Type<MapListView>& type)
{
    type.Base<Component>();
    type.Field("_levelCellViewPrb", &MapListView::_levelCellViewPrb);
    type.Field("jumpButtons", &MapListView::jumpButtons);
}

void MapListView::Init(EMainType eMainType)
{
    eMain = eMainType;
    list = GetComponent<engine::RecyclingList>();
    list->SetSource(this);
    list->Reload();
    JumpToSelected();
    jumpButtons->Init(list, eMain);
}

void MapListView::Refresh()
{
    list->ReloadInPlace();
}

int MapListView::CellCount(engine::RecyclingList&)
{
    return (MapSlots::Count(eMain) + LevelRowView::NumberOfCellsPerRow - 1) / LevelRowView::NumberOfCellsPerRow;
}

engine::Ref<engine::ListCell> MapListView::CellFor(engine::RecyclingList&, int index)
{
    const engine::Ref<engine::ListCell> row = list->TakeCell(_levelCellViewPrb);
    dynamic_cast<LevelRowView&>(*row).InitLevelRowView(index, eMain);
    return row;
}

int MapListView::SelectedPosition(EMainType eMainType)
{
    const PlayerDataMgr& player = PlayerDataMgr::Instance();
    const GameGlobalData& lists = GameGlobalData::Instance();
    if (eMainType == EMainType::Free) {
        const int selected = lists.GetViewIndex(eMainType, player.GetLastSelectedFreeMapId());
        return selected >= 0 ? selected : player.playerData->GetMainLevel();
    }
    const int selected = lists.GetViewIndex(eMainType, player.GetLastSelectedVIPMapId());
    if (selected >= 0) {
        return selected;
    }
    int lastOwned = 0;
    for (const std::string& map : player.playerData->AdvancedMap) {
        lastOwned = std::max(lastOwned, lists.GetViewIndex(eMainType, map));
    }
    return lastOwned;
}

void MapListView::FetchPictures(EMainType eMainType)
{
    constexpr int Above = 7, Below = 8; // of the one where the list begins; at its end it shows more above
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(eMainType);
    const int start = SelectedPosition(eMainType);
    for (int i = std::max(start - Above, 0); i <= start + Below && i < std::ssize(maps); ++i) {
        if (const engine::Ref<MapAsset> files = ResourceSubstitutionManager::Instance().GetMapAsset(maps[i])) {
            files->GetThumbnailAsset({});
        }
    }
}

void MapListView::JumpToSelected()
{
    JumpToPosition(SelectedPosition(eMain));
}

void MapListView::RevealSelected()
{
    constexpr float GlideTime = 0.4f; // seconds
    list->Reveal(SelectedPosition(eMain) / LevelRowView::NumberOfCellsPerRow, GlideTime);
}

void MapListView::JumpTo(const std::string& mapId)
{
    const int position = GameGlobalData::Instance().GetViewIndex(eMain, mapId);
    if (position >= 0) {
        JumpToPosition(position);
    }
}

void MapListView::JumpToPosition(int position)
{
    const auto rowOf = [](int map) { return map / LevelRowView::NumberOfCellsPerRow; };
    const int row = rowOf(position);
    list->JumpWithNeighbours(std::max(row - 1, 0), row, rowOf(position + 1)); // down to the map after it
}

} // namespace vistoro
