#include "data/RemoteConfig.h"

#include "core/GameLog.h"
#include "data/GameConfig.h"
#include "engine/json/JsonConvert.h"
#include "services/FirebaseUtil.h"

namespace vistoro {

namespace {

/// What the service holds under the section's key, as a new section; null when that is nothing.
std::shared_ptr<IRemoteConfig> ReadSection(const IRemoteConfig& like)
{
    const engine::TypeInfo& type = like.SectionType();
    std::shared_ptr<IRemoteConfig> section = GameConfig::Create(type);
    const bool isRead = FirebaseUtil::ReadRemoteConfig(like.remoteKey(), type, type.fromTracked(section.get()));
    return isRead ? section : nullptr;
}

} // namespace

void IRemoteConfig::InitConfig()
{
    OnInitDefaultValue();
    GameLogExtension::Log(*this, "RemoteConfig OnInitDefaultValue key:" + remoteKey() + ", value:" + ToJson());
    FirebaseUtil::OnSetDefaultParams().Add({ this, &IRemoteConfig::OnSetDefaultParams });
    FirebaseUtil::OnFetchRemoteSuccess().Add({ this, &IRemoteConfig::OnFetchRemoteSuccess });
}

std::string IRemoteConfig::ToJson() const
{
    const engine::TypeInfo& type = SectionType();
    const void* section = type.fromTracked(const_cast<IRemoteConfig*>(this));
    return engine::WriteObject(type, section, { engine::JsonFlavour::Compact, nullptr }).Print();
}

void IRemoteConfig::OnSetDefaultParams(Talvo::RemoteData& defaults)
{
    defaults[remoteKey()] = ToJson();
    if (const std::shared_ptr<IRemoteConfig> kept = ReadSection(*this)) {
        GameLogExtension::Log(
            *this, "RemoteConfig Get config from cache key:" + remoteKey() + ", value:" + kept->ToJson());
        GameConfig::RegisterConfig(kept);
    }
}

void IRemoteConfig::OnFetchRemoteSuccess()
{
    try {
        if (const std::shared_ptr<IRemoteConfig> fetched = ReadSection(*this)) {
            GameLogExtension::Log(
                *this, "RemoteConfig OnFetchRemoteSuccess key:" + remoteKey() + ", value:" + fetched->ToJson());
            GameConfig::RegisterConfig(fetched);
            fetched->OnFetchConfigSuccess();
        } else {
            GameLogExtension::LogError(*this, remoteKey() + " get config is null");
        }
    } catch (...) {
        FirebaseUtil::LogException(std::current_exception());
    }
}

} // namespace vistoro
