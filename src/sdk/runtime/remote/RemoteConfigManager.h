#pragma once

#include "engine/types/Callback.h"
#include "sdk/Values.h"

#include <optional>
#include <string>
#include <string_view>

namespace Talvo {

/// The remote configuration: values that change without a new version of the game. Until one is
/// fetched the app's default counts, and what was fetched in an earlier run counts from the start.
/// A fetch never holds anybody up.
class RemoteConfigManager {
public:
    static constexpr double DefaultUpdateHours = 2;
    static constexpr double DefaultFetchTimeout = 15; ///< seconds

    /// What the values are until one is fetched. They count from here on, also when the backend never answers.
    static void AddDefaultValues(const RemoteData& defaults);
    /// Starts the first fetch. Once a run, when the cloud backend has answered.
    static void Init(const RemoteData& defaults, double fetchIntervalHours, bool isDebug);
    /// Asks the service: at once, or only when the last answer is older than the interval.
    static void FetchAll(bool immediately);
    static engine::Event<bool>& OnFetchCompleted(); ///< whether it succeeded

    static const Value* Find(std::string_view key); ///< in force, else the default, else null
    static const Value* FindDefault(std::string_view key); ///< the app's own; null: none
    static std::string GetString(std::string_view key, std::string_view defaultValue = {});
    static int GetInt(std::string_view key, int defaultValue = 0);
    static std::int64_t GetLong(std::string_view key, std::int64_t defaultValue = 0);
    static double GetDouble(std::string_view key, double defaultValue = 0);
    static float GetFloat(std::string_view key, float defaultValue = 0);
    static bool GetBool(std::string_view key, bool defaultValue = false);
    static RemoteData GetAllValues(); ///< empty without the service
    static std::optional<std::string> GetStaticValue(const std::string& key); ///< as of the last fetch of this run

    // Sections: JSON objects with an "enable". They are kept here, too, for a start without the service.

    static void RegisterConfig(const std::string& key, const std::string& defaultJson);
    static std::string GetConfig(const std::string& key); ///< JSON; empty: unknown

    /// Called with the key and its new value.
    using ValueChanged = engine::Callback<void(const std::string&, const std::string&)>;
    static void RegisterOnValueChanged(const std::string& key, ValueChanged listener);
    static void UnRegisterOnValueChanged(const std::string& key, const ValueChanged& listener);
};

} // namespace Talvo
