#include "data/RemoteConfig.h"

#include "core/GameLog.h"
#include "data/GameConfig.h"
#include "engine/json/JsonConvert.h"
#include "engine/types/ValueType.h"
#include "services/FirebaseUtil.h"

#include <algorithm>

namespace vistoro {

namespace {

bool IsWithin(const engine::Field& field, const engine::Json& value)
{
    if (value.IsList()) {
        return !value.Items().empty()
            && std::ranges::all_of(value.Items(), [&](const engine::Json& item) { return IsWithin(field, item); });
    }
    const double number = value.IsNumber() ? value.ToNumber() : field.minimum - 1; // infinite ones arrive as no number
    return number >= field.minimum && number <= field.maximum;
}

/// Puts the built-in values in the place of those outside their limits.
void KeepLimits(const engine::TypeInfo& type, void* section, void* builtIn)
{
    const auto fits = [&](const engine::Field& field, void* value) {
        const bool isLimited = field.minimum != 0 || field.maximum != 0;
        return !isLimited || IsWithin(field, field.type->Write(value, { engine::JsonFlavour::Compact, nullptr }));
    };
    for (const engine::Field& field : type.OwnFields()) {
        void* const value = field.Address(section);
        if (value == nullptr) {
            continue;
        }
        if (field.type->GetKind() == engine::ValueType::Kind::Record) {
            KeepLimits(*field.type->Class(), value, field.Address(builtIn));
        } else if (!fits(field, value)) {
            GameLog::LogWarning(type.Name() + "." + field.name + " is out of its limits: the built-in value stays");
            field.type->Copy(field.Address(builtIn), value);
        }
    }
}

/// What the service holds under the section's key, as a new section; null when that is nothing.
std::shared_ptr<IRemoteConfig> ReadSection(const IRemoteConfig& like)
{
    const engine::TypeInfo& type = like.SectionType();
    std::shared_ptr<IRemoteConfig> section = GameConfig::Create(type);
    const bool isRead = FirebaseUtil::ReadRemoteConfig(like.remoteKey(), type, type.fromTracked(section.get()));
    if (!isRead) {
        return nullptr;
    }
    const std::shared_ptr<IRemoteConfig> builtIn = GameConfig::Create(type);
    KeepLimits(type, type.fromTracked(section.get()), type.fromTracked(builtIn.get()));
    return section;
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
