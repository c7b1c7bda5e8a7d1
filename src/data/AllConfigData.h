#pragma once

#include "data/NativeDataBase.h"

namespace vistoro {

/// The level lists that were fetched last, whole, each with its generation.
class AllConfigData : public NativeDataBase<AllConfigData> {
public:
    static void Describe(engine::Type<AllConfigData>& type);

    std::string normalData, normalGeneration;
    std::string premiumData, premiumGeneration;
    std::string eventsData, eventsGeneration;
    std::string challengeData, challengeGeneration;
    std::string whereIsData, whereIsGeneration;
};

} // namespace vistoro
