#pragma once

#include "core/ViewBase.h"

namespace vistoro {

class GigBagOffer;

/// Offers the gift bag in a level: by itself now and then, and when the player asks. Shown with whether
/// it came by itself.
class GigBagTipView : public ViewBase {
public:
    static void Describe(engine::Type<GigBagTipView>& type);

    std::string ClassName() const override { return {}; }
    std::string ViewName() const override { return {}; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::Fade; }
    EViewClose ViewClose() const override { return EViewClose::Fade; }

    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    engine::Ref<GigBagOffer> offer;
};

} // namespace vistoro
