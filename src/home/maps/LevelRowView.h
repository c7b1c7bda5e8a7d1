#pragma once

#include "core/GameTypes.h"
#include "engine/ui/RecyclingList.h"

#include <vector>

namespace vistoro {

class LevelItem;

/// A shelf of a map list: the cards that stand side by side.
class LevelRowView : public engine::ListCell {
public:
    static void Describe(engine::Type<LevelRowView>& type);

    static constexpr int NumberOfCellsPerRow = 2;

    void InitLevelRowView(int rowIndex, EMainType eMainType);
    void OnRefresh() override;

private:
    std::vector<engine::Ref<LevelItem>> levelItems;
    int _rowIndex = 0;
    EMainType eMain = EMainType::Free;
};

} // namespace vistoro
