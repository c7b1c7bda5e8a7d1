#include "data/GameConfig.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "services/FirebaseUtil.h"

#include <map>
#include <vector>

namespace vistoro {

namespace {

struct Sections {
    std::map<const engine::TypeInfo*, std::shared_ptr<IRemoteConfig>> _configMap;
    /// The ones that listen for fetches; they do so also after another took their place.
    std::vector<std::shared_ptr<IRemoteConfig>> listening;
};

void Begin(const std::shared_ptr<IRemoteConfig>& section)
{
    engine::PerRun<Sections>().listening.push_back(section);
    section->InitConfig();
    GameConfig::RegisterConfig(section);
}

} // namespace

void GameConfig::InitGameConfig()
{
    for (const engine::TypeInfo* type : engine::TypeRegistry::WithAttribute<RemoteConfigAttribute>()) {
        Begin(Create(*type));
    }
    FirebaseUtil::InitDefaultParams(); // what earlier fetches have brought holds before anybody asks
}

void GameConfig::RegisterConfig(std::shared_ptr<IRemoteConfig> section)
{
    const engine::TypeInfo* type = &section->SectionType();
    engine::PerRun<Sections>()._configMap[type] = std::move(section);
}

std::shared_ptr<IRemoteConfig> GameConfig::Create(const engine::TypeInfo& type)
{
    return std::shared_ptr<IRemoteConfig>(dynamic_cast<IRemoteConfig*>(type.createTracked()));
}

std::shared_ptr<IRemoteConfig> GameConfig::Get(const engine::TypeInfo& type)
{
    const auto& configMap = engine::PerRun<Sections>()._configMap;
    if (const auto found = configMap.find(&type); found != configMap.end()) {
        return found->second;
    }
    engine::Log::Error(type.Name() + "可能缺少[RemoteConfig]特性");
    Begin(Create(type));
    return configMap.at(&type);
}

} // namespace vistoro
