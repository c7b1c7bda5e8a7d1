#pragma once

#include "engine/types/TypeInfo.h"
#include "sdk/Values.h"

#include <string>

namespace engine {
template <class T> class Type;
}

namespace vistoro {

/// Marks the sections that exist from the start of the program on.
class RemoteConfigAttribute : public engine::Attribute { };

/// The part of `RemoteConfig` that does not depend on the section's class.
class IRemoteConfig : public engine::Tracked {
public:
    /// Takes the built-in defaults and follows the remote configuration from here on.
    void InitConfig();

    virtual std::string remoteKey() const = 0;
    virtual void OnInitDefaultValue() = 0;
    /// On a section that was just fetched and is in force.
    virtual void OnFetchConfigSuccess() { }

    virtual const engine::TypeInfo& SectionType() const = 0;
    std::string ToJson() const;

protected:
    virtual void OnCheatChangeConfig() { } ///< test values; nobody applies them

private:
    void OnSetDefaultParams(Talvo::RemoteData& defaults);
    void OnFetchRemoteSuccess();
};

/// Base of the sections of the remote configuration: the numbers that tune one
/// feature, under one key. The public fields are the members of the JSON text there.
///
/// Mind the two sets of values: members that a fetched text leaves out have what the
/// *constructor* gives them; `OnInitDefaultValue` counts only until something is fetched.
///
/// A member that would do harm with some numbers has its limits where it is described. What lies above
/// them counts as the highest number that they allow, for a pause of 999999 seconds means "never". What
/// lies below them counts as left out, and so does a list that holds such a number or nothing at all:
///
///     type.Field("duration", &WhereIsRemoteConfig::duration).Range(1, 3650);
template <class T> class RemoteConfig : public IRemoteConfig {
public:
    const engine::TypeInfo& SectionType() const final { return engine::TypeOf<T>(); }
};

} // namespace vistoro
