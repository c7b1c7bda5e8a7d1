#include "data/AnalyticsEventsData.h"

#include "core/SerializeTools.h"
#include "engine/storage/Preferences.h"

namespace vistoro {

using engine::Preferences;

void AnalyticsEventsData::Describe(engine::Type<AnalyticsEventsData>& type)
{
    type.Field("passedCount", &AnalyticsEventsData::passedCount).SetByData();
}

AnalyticsEventsData AnalyticsEventsData::GetAnalyticsData()
{
    try {
        if (Preferences::Has(prefKey)) {
            return SerializeTools::EngineJsonStringToObj<AnalyticsEventsData>(Preferences::GetText(prefKey));
        }
    } catch (const engine::Failure& failure) {
        engine::Log::Error(std::string(prefKey) + ": " + failure.what());
    }
    const AnalyticsEventsData data;
    data.SaveData();
    return data;
}

void AnalyticsEventsData::SetPassCount(int count)
{
    passedCount = count;
    SaveData();
}

void AnalyticsEventsData::SaveData() const
{
    const std::string text = SerializeTools::EngineJsonObjToString(*this);
    engine::Log::Info("events: " + text);
    Preferences::SetText(prefKey, text);
}

} // namespace vistoro
