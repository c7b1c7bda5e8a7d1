#pragma once

#include "data/RemoteConfig.h"

#include <vector>

namespace vistoro {

/// The hosts of the content network. Every address is moved onto the current one
/// before it is asked for, so content that moves needs no new level lists.
class CDNConfig : public RemoteConfig<CDNConfig> {
public:
    static void Describe(engine::Type<CDNConfig>& type);

    std::string main, fallback; ///< with a slash at the end
    std::vector<std::string> replace; ///< what an address may begin with so far; includes both

    /// The address as it is to be asked for, on the main host or, for the last try, on
    /// the other one. An `InvalidOperation` without a main host.
    std::string GetUrl(const std::string& url, bool useFallback) const;
    /// Without parameters that the network would take for another file.
    std::string FixUrlParameter(std::string url, bool useFallback) const;

    std::string remoteKey() const override { return "zq_cdn_config"; }
    void OnInitDefaultValue() override;

private:
    std::vector<std::string> protectedParamKeys { "generation" };
};

} // namespace vistoro
