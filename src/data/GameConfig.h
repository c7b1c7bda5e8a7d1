#pragma once

#include "data/RemoteConfig.h"

#include <memory>

namespace vistoro {

/// All sections of the remote configuration, by class. A successful fetch puts a new
/// object in a section's place, so ask at every use and never keep the answer.
///
///     const int seconds = GameConfig::GetConfig<CompassConfig>()->cold_time;
class GameConfig {
public:
    /// Makes every marked section, in the order of registration; before the first scene.
    static void InitGameConfig();

    /// Never null: one that is not marked, or not in `RegisterRemoteConfigs`, is made now, with an error line.
    template <class T> static std::shared_ptr<T> GetConfig()
    {
        return std::static_pointer_cast<T>(Get(engine::TypeOf<T>()));
    }
    /// This one is in force for its class from now on.
    static void RegisterConfig(std::shared_ptr<IRemoteConfig> section);

    static std::shared_ptr<IRemoteConfig> Create(const engine::TypeInfo& type);

private:
    static std::shared_ptr<IRemoteConfig> Get(const engine::TypeInfo& type);
};

} // namespace vistoro
