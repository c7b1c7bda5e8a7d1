#include "engine/assets/Bundle.h"

namespace engine {

struct BundleFiles { };
Bundle::~Bundle() = default;
Ref<Asset> Bundle::Find(std::string_view, AssetType)
{
    return {};
}

} // namespace engine
