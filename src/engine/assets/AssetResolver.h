#pragma once

#include "engine/assets/Bundle.h"
#include "engine/types/ValueType.h"

namespace engine {

/// Finds the assets, colours and text styles that data names. Looks in a bundle
/// first, when the data comes from one, then among the shipped assets.
class AssetResolver : public ReferenceResolver {
public:
    explicit AssetResolver(Ref<Bundle> home) : home(std::move(home)) { }

    Tracked* Resolve(const Json& data, const std::function<bool(Tracked*)>& accepts) override;
    NamedAction ResolveAction(const Json& data) override;
    std::optional<Color> ResolveColor(std::string_view name) override;
    void Report(const Json& data, const std::string& message) override;

protected:
    Tracked* FindAsset(const std::string& name, const std::function<bool(Tracked*)>& accepts) const;

private:
    Ref<Bundle> home;
};

} // namespace engine
