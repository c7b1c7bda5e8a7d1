#pragma once

#include "core/ViewBase.h"

namespace vistoro {

class CoinLabelView;
class StoreShelves;

/// The store with everything, inside a level. A purchase leads back into the level.
class LevelStoreView : public ViewBase {
public:
    static void Describe(engine::Type<LevelStoreView>& type);

    std::string ClassName() const override { return "LevelStoreView"; }
    std::string ViewName() const override { return "level_store"; }
    EViewLayer ViewLayer() const override { return EViewLayer::PopLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override;
    void OnClose() override;

private:
    void OnBuySuccessCallback();

    engine::Ref<StoreShelves> shelves;
    engine::Ref<CoinLabelView> coinLabel;
};

} // namespace vistoro
