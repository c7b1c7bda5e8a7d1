#include "data/AnalyticsData.h"

#include "core/SerializeTools.h"
#include "data/PlayerDataMgr.h"
#include "engine/storage/Preferences.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

using engine::Preferences;

void AnalyticsData::Describe(engine::Type<AnalyticsData>& type)
{
    type.Field("type", &AnalyticsData::type);
    type.Field("mapID", &AnalyticsData::mapID);
    type.Field("isNewMap", &AnalyticsData::isNewMap);
    type.Field("hasPassed", &AnalyticsData::hasPassed);
}

std::string AnalyticsData::Key() const
{
    switch (type) {
    case GameType::FindIt:
        return mapID + "_anlytics_data";
    case GameType::Match:
        return "Match_" + mapID + "_anlytics_data";
    default:
        return {};
    }
}

AnalyticsData AnalyticsData::GetAnalyticsData(GameType type, const std::string& mapID)
{
    AnalyticsData data;
    data.type = type;
    data.mapID = mapID;
    try {
        if (const std::string key = data.Key(); !key.empty() && Preferences::Has(key)) {
            return SerializeTools::EngineJsonStringToObj<AnalyticsData>(Preferences::GetText(key));
        }
    } catch (...) {
        FirebaseUtil::LogException(std::current_exception());
    }
    data.SaveData();
    return data;
}

bool AnalyticsData::GetHasPassed() const
{
    return hasPassed
        || (type == GameType::FindIt && PlayerDataMgr::Instance().playerData->IsMapPassed(ELevelType::Find_It, mapID));
}

void AnalyticsData::PassMap()
{
    isNewMap = true;
    hasPassed = true;
    SaveData();
}

void AnalyticsData::SaveData() const
{
    if (const std::string key = Key(); !key.empty()) {
        Preferences::SetText(key, SerializeTools::EngineJsonObjToString(*this));
    }
}

} // namespace vistoro
