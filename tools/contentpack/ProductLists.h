#pragma once

#include "engine/json/Json.h"

namespace contentpack {

/// What the game and its publisher each want to know of the things for sale, made of the one
/// table in assets/products.json.
struct ProductLists {
    explicit ProductLists(const engine::Json& table);

    engine::Json shown = engine::Json::List(); ///< `IAPProduct`: picture and what it gives
    engine::Json sold = engine::Json::List(); ///< `ProductSetting`: how the store sells it
};

} // namespace contentpack
