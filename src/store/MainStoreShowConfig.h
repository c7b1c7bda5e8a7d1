#pragma once

#include "core/GameTypes.h"
#include "engine/assets/DataAsset.h"

#include <string>
#include <vector>

namespace engine {
class Sprite;
}

namespace vistoro {

/// A shelf of the stores: one prop, in packs for money and singly for coins.
struct StoreProductCategory {
    static void Describe(engine::Type<StoreProductCategory>& type);

    PropsType propsType {};
    engine::Ref<engine::Sprite> singleSpriteItem;
    std::string name_il; ///< text key
    int exchange_cost = 0; ///< coins for one
    std::vector<std::string> product_id; ///< names of the packs
};

/// What stands on the shelves of the stores, and what a prop costs in coins anywhere.
class MainStoreShowConfig : public engine::DataAsset {
public:
    static void Describe(engine::Type<MainStoreShowConfig>& type);

    static constexpr const char* address = "GameConfigs/MainStoreShowConfig";
    static engine::Ref<MainStoreShowConfig> Instance(); ///< loaded since the start

    std::vector<StoreProductCategory> categorys;
    const StoreProductCategory* Find(PropsType prop) const; ///< null when it isn't sold
};

} // namespace vistoro
