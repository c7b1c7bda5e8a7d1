#pragma once

#include "content/MapAsset.h"
#include "core/GameTypes.h"

#include <memory>
#include <string>

namespace vistoro {

class LevelAndUIBase;
struct LevelData;

/// Everything that can be played of one map: its files and a shell for each mode. Made when
/// a card first asks for it, and kept for the whole run.
class MainLevel {
public:
    /// None while no level list has the map.
    static std::shared_ptr<MainLevel> GetMainLevel(const std::string& mapID, EMainType eMainType);

    std::string mapID;
    EMainType eMainType = EMainType::Free;
    engine::Ref<MapAsset> finditMapAsset;
    engine::Ref<MatchAsset> matchMapAsset;
    engine::Ref<CoinLevel> coinLevel;
    std::shared_ptr<LevelAndUIBase> findit, match, coin; ///< none: the map can't be played in this mode

    void TryDownLoadAssets() const;
    const ::vistoro::LevelData* GetLevelData() const; ///< its row in the lists; none when it has gone
    bool IsUnLock() const; ///< its day has come
};

} // namespace vistoro
