#pragma once

#include "core/GameTypes.h"
#include "core/Singleton.h"

#include <string>
#include <vector>

namespace vistoro {

/// The order in which the home screen lists the maps. Progress goes by the order of the
/// free ones: the next map to open is the next in this list.
class MainMapListViewManager : public Singleton<MainMapListViewManager> {
public:
    /// Map ids; empty until the level lists are loaded.
    const std::vector<std::string>& GetShowMapList(EMainType eMainType);
    const std::vector<std::string>& GetFreeViewList();
    const std::vector<std::string>& GetVipViewList();

    void RefreshFreeListView(); ///< the level lists have changed
    void OverLoadRefreshFreeListView(); ///< the progress has changed as a whole
    void RefreshVipListView(); ///< owned maps first, then those at a discount
    void ExchangeFreeMapPos(const std::string& one, const std::string& other);

private:
    std::vector<std::string> freeViewList, vipViewList;
};

} // namespace vistoro
