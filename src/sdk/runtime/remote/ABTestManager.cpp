#include "sdk/runtime/remote/ABTestManager.h"

#include "engine/app/Log.h"
#include "engine/json/Json.h"
#include "engine/types/Failure.h"
#include "sdk/facade/AnalyticsFacade.h"
#include "sdk/runtime/remote/RemoteConfigManager.h"

namespace Talvo {

using engine::Log;

std::optional<ABParamData> ABParamData::Parse(const std::string& text)
{
    constexpr std::string_view Vendor = "talvo_", Mark = "talvo_ab";
    Log::Info("--- ABParamData.Parse: " + text);
    try {
        const engine::Json data = engine::Json::Parse(text);
        for (const auto& [name, group] : data.Fields()) {
            if (name.starts_with(Mark)) {
                return ABParamData { name.substr(Vendor.size(), PARAM_NAME_LENGTH),
                    group.IsText() ? group.ToText() : group.Print(), text };
            }
        }
    } catch (const engine::FormatFailure& failure) {
        Log::Warning(std::string("[AB] --- ") + failure.what());
    }
    return {};
}

void ABTestManager::Init()
{
    const RemoteData values = RemoteConfigManager::GetAllValues();
    Log::Info("[AB] --- <color=#88ff00>ABTest Init</color>");
    Log::Info("[AB] --- remoteConfig Counts: " + std::to_string(values.size()));
    for (const auto& [key, value] : values) {
        const std::string text = ToText(value);
        if (text.find("talvo_ab_") == text.npos) {
            continue;
        }
        if (const auto part = ABParamData::Parse(text)) {
            Log::Info("[AB] --- Add AB Param " + part->id + " : " + part->group);
            AnalyticsFacade::SetUserProperty(part->id, part->group);
        }
    }
}

} // namespace Talvo
