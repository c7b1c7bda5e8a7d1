#pragma once

#include "engine/scene/Component.h"

#include <string>

namespace vistoro {

/// Writes on its label what is for sale: "No ads" only while that ends the banner, too. The remote
/// settings decide, for a subscription as well as for good.
class NoAdsName : public engine::Component {
public:
    static void Describe(engine::Type<NoAdsName>& type);

    static std::string Key(); ///< of the text
    static std::string ExplanationKey() { return Key() + "_tip"; }

    void OnCreate() override;

private:
    void Show();
};

} // namespace vistoro
