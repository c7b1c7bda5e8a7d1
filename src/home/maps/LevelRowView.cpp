#include "home/maps/LevelRowView.h"

#include "data/MainMapListViewManager.h"
#include "engine/types/Type.h"
#include "home/maps/LevelItem.h"
#include "home/maps/MapSlots.h"

namespace vistoro {

void LevelRowView::Describe(engine::Type<LevelRowView>& type)
{
    type.Base<ListCell>();
    type.Field("levelItems", &LevelRowView::levelItems);
}

void LevelRowView::InitLevelRowView(int rowIndex, EMainType eMainType)
{
    _rowIndex = rowIndex;
    eMain = eMainType;
    OnRefresh();
}

void LevelRowView::OnRefresh()
{
    const std::vector<std::string>& maps = MainMapListViewManager::Instance().GetShowMapList(eMain);
    std::size_t position = static_cast<std::size_t>(_rowIndex) * NumberOfCellsPerRow;
    for (const engine::Ref<LevelItem>& item : levelItems) {
        if (position < maps.size()) {
            item->SetItemData(static_cast<int>(position), maps[position], eMain);
        } else if (position == maps.size() && MapSlots::EndsWithComingSoon(eMain)) {
            item->SetComingSoon();
        } else {
            item->Hide();
        }
        ++position;
    }
}

} // namespace vistoro
