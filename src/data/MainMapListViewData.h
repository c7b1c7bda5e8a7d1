#pragma once

#include "data/NativeDataBase.h"

#include <vector>

namespace vistoro {

/// The order of the free maps on this device. Built once from what the player had
/// passed by then; later maps join at the end when they come near their release.
class MainMapListViewData : public NativeDataBase<MainMapListViewData> {
public:
    static void Describe(engine::Type<MainMapListViewData>& type);

    bool init = false;
    std::vector<std::string> viewList;

    void Init() override;
    void OverLoadRefreshListView(); ///< builds the order again: passed maps, then opened ones, then the rest
    void RefreshFreeListView(); ///< adds and drops maps by what can be shown now
};

} // namespace vistoro
