#pragma once

#include "core/GameTypes.h"
#include "data/NativeDataBase.h"
#include "engine/types/DateTime.h"
#include "engine/types/OrderedMap.h"

namespace vistoro {

/// When the player passed each map for the first time.
class FirstPassTimeSaveData : public NativeDataBase<FirstPassTimeSaveData> {
public:
    static void Describe(engine::Type<FirstPassTimeSaveData>& type);

    engine::OrderedMap<std::string, engine::DateTime> FirstPassTimeDic; ///< see `KeyOf`

    static std::string KeyOf(const std::string& mapID) { return "firstpasstime_Find_It_" + mapID; }
    /// Notes the first time only, and only for Find-it levels.
    void SetFirstPassTime(ELevelType levelType, const std::string& mapID);
};

} // namespace vistoro
