#pragma once

#include "core/GameTypes.h"
#include "core/Singleton.h"
#include "data/LocalData.h"

#include <string>

namespace vistoro {

/// Owns the device's `LocalData`, marks new days at every start, and answers small
/// questions about the lists of maps.
class GameGlobalData : public Singleton<GameGlobalData> {
public:
    void InitGameData();
    /// Read from its file on first use.
    static ::vistoro::LocalData& LocalData();
    /// Marks a new events day, which begins at three in the morning.
    void InitEvent();
    /// The player has seen that there are today's events: no red dot calls to them any more.
    void SeeEvent();

    // Coins ever got, earned and bought apart. Spending changes neither.
    int NonIAPCoin() const { return LocalData().nonIAPCoin; }
    void SetNonIAPCoin(int coins);
    int IAPCoin() const { return LocalData().iapCoin; }
    void SetIAPCoin(int coins);

    static bool MainFreeMapIsUnlocked(const std::string& mapID); ///< may be played
    int GetViewIndex(EMainType levelType, const std::string& mapID) const; ///< place in the shown list, or -1
    std::string GetViewMapID(EMainType levelType, int index) const; ///< empty outside the list

private:
    void RemoveOldConfigCache() const;
    void InitGameLocalData();
    void LoadLocalData();

    std::unique_ptr<::vistoro::LocalData> _localData;
};

} // namespace vistoro
