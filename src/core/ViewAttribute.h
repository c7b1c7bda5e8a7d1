#pragma once

#include "engine/types/TypeInfo.h"

#include <string>

namespace vistoro {

/// Every view class carries it, itself or through a base: where its template is.
class ViewAttribute : public engine::Attribute {
public:
    explicit ViewAttribute(std::string viewAssetKey, bool isPreCache = false)
        : ViewAssetKey(std::move(viewAssetKey)),
          IsPreCache(isPreCache)
    {
    }

    std::string ViewAssetKey; ///< of the template among the shipped assets
    bool IsPreCache; ///< loaded while the splash screen is up, so that it opens without delay
};

} // namespace vistoro
