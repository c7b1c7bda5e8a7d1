#include "data/AllConfigData.h"

#include "core/SerializeTools.h"
#include "engine/storage/Files.h"
#include "engine/types/Type.h"

namespace vistoro {

void AllConfigData::Describe(engine::Type<AllConfigData>& type)
{
    type.Field("normalData", &AllConfigData::normalData);
    type.Field("normalGeneration", &AllConfigData::normalGeneration);
    type.Field("premiumData", &AllConfigData::premiumData);
    type.Field("premiumGeneration", &AllConfigData::premiumGeneration);
    type.Field("eventsData", &AllConfigData::eventsData);
    type.Field("eventsGeneration", &AllConfigData::eventsGeneration);
    type.Field("challengeData", &AllConfigData::challengeData);
    type.Field("challengeGeneration", &AllConfigData::challengeGeneration);
    type.Field("whereIsData", &AllConfigData::whereIsData);
    type.Field("whereIsGeneration", &AllConfigData::whereIsGeneration);
}

AllConfigData AllConfigData::Read(const std::string& path)
{
    return engine::Files::Exists(path) ? SerializeTools::JsonStringToObj<AllConfigData>(engine::Files::ReadText(path))
                                       : AllConfigData();
}

} // namespace vistoro
