#pragma once

#include "core/Singleton.h"
#include "data/GameTypes.h"

#include <string>
#include <vector>

namespace vistoro {

/// The order in which the home screen lists the maps. Progress goes by this order.
class MainMapListViewManager : public Singleton<MainMapListViewManager> {
public:
    /// Map ids; empty until the level lists are loaded.
    const std::vector<std::string>& GetShowMapList(EMainType eMainType);

private:
    std::vector<std::string> freeMaps, premiumMaps;
};

} // namespace vistoro
