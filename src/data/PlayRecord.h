#pragma once

#include "core/GameTypes.h"
#include "data/NativeDataManager.h"
#include "data/PlayerDataMgr.h"

namespace vistoro {

/// What was found in one play of a map, until the play ends with a pass and the next one begins.
///
/// The pass and its coins go into the player's file, and a game that is killed right after that has
/// not yet begun the record anew. Both count the plays that have ended, so the old record is known
/// for what it is, and the map isn't passed a second time.
template <class T> class PlayRecord : public NativeDataBase<T> {
public:
    int play = 0; ///< plays that had ended before this one

protected:
    static std::shared_ptr<T> OfMap(ELevelType levelType, const std::string& mapID, bool isNewData)
    {
        const std::string name = mapID + (levelType == ELevelType::Match ? "_Match" : "_FindIt");
        const int ended = PlayerDataMgr::Instance().playerData->GetEndedPlays(levelType, mapID);
        auto record = NativeDataManager::GetNativeData<T>(name, isNewData);
        if (record->play < ended && !isNewData) {
            record = NativeDataManager::GetNativeData<T>(name, true);
        }
        record->play = ended; // fewer than it knew: the player's file was lost
        return record;
    }
};

} // namespace vistoro
