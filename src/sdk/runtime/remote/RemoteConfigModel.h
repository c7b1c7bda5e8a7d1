#pragma once

#include "engine/types/OrderedMap.h"

#include <cstdint>
#include <string>

namespace engine {
template <class T> class Type;
}

namespace Talvo {

/// The sections of the remote configuration, kept in the preferences.
class RemoteConfigModel {
public:
    static void Describe(engine::Type<RemoteConfigModel>& type);
    /// Empty when nothing readable is kept.
    static RemoteConfigModel LoadOrCreate();
    /// Whether the value is a section: an object with an "enable".
    static bool IsConfig(const std::string& value);

    using Texts = engine::OrderedMap<std::string, std::string>;
    void SetDefaultConfig(const std::string& key, const std::string& json); ///< counts unless there is a value
    void UpdateConfigs(const Texts& values); ///< takes the sections among them

    Texts configs; ///< JSON by key
    std::int64_t last_modified = 0; ///< seconds since 1970

private:
    void Save();
    void SaveSoon(); ///< not twice within a moment: the rest goes with the next one

    double _lastSavedTime = -1e9; ///< seconds of real time
};

} // namespace Talvo
