#pragma once

#include "engine/types/Callback.h"
#include "engine/types/TypeInfo.h"
#include "sdk/Values.h"

#include <optional>
#include <string>
#include <string_view>

namespace Talvo {

/// The remote configuration: the fetched value, else the default given at the start.
class RemoteFacade {
public:
    static void FetchAllRemote(bool immediately = false);
    static std::string GetRemoteString(std::string_view key, std::string_view defaultValue = {});
    static int GetRemoteInt(std::string_view key, int defaultValue = 0);
    static std::int64_t GetRemoteLong(std::string_view key, std::int64_t defaultValue = 0);
    static double GetRemoteDouble(std::string_view key, double defaultValue = 0);
    static float GetRemoteFloat(std::string_view key, float defaultValue = 0);
    static bool GetRemoteBool(std::string_view key, bool defaultValue = false);
    static RemoteData GetRemoteAllValues(); ///< empty when the service can't be used
    /// As of the last fetch of this run.
    static std::optional<std::string> GetRemoteStaticValue(const std::string& key);

    // Sections: JSON objects with an "enable".

    /// The default counts until a value comes.
    static void RegisterRemoteConfig(const std::string& key, const std::string& defaultValue);
    /// As `T` is made when there is none, or a damaged one.
    template <class T> static T GetRemoteConfig(const std::string& key)
    {
        T section {};
        return ReadRemoteConfig(key, engine::TypeOf<T>(), &section) ? section : T {};
    }

    /// Told the key and its new value.
    using ValueChanged = engine::Callback<void(const std::string&, const std::string&)>;
    static void RegisterOnValueChanged(const std::string& key, ValueChanged listener);
    static void UnRegisterOnValueChanged(const std::string& key, const ValueChanged& listener);

private:
    /// False: it is damaged, and perhaps half of it was read.
    static bool ReadRemoteConfig(const std::string& key, const engine::TypeInfo& type, void* section);
};

} // namespace Talvo
