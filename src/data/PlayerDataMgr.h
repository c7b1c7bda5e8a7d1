#pragma once

#include "core/Singleton.h"
#include "data/PlayerData.h"
#include "engine/async/Task.h"

#include <memory>

namespace vistoro {

/// Owns the player's progress and wallet for the whole run.
class PlayerDataMgr : public Singleton<PlayerDataMgr> {
public:
    const std::unique_ptr<PlayerData> playerData = std::make_unique<PlayerData>(); ///< never null

    /// The stored data is in place when this returns. A new player's first map is
    /// opened as soon as the level lists are loaded.
    void InitData();
    void SaveOrCreatPlayerData();

    /// Its presence at the start tells an old player from a new one.
    static std::string JsonPath();

private:
    void ReadPlayerData();
    engine::Task<> OpenFirstMap();
};

} // namespace vistoro
