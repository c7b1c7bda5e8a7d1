#pragma once

#include "core/ViewBase.h"

#include <memory>

namespace engine {
class Label;
class RawImage;
} // namespace engine

namespace vistoro {

class BgTextLayout;
class MainLevel;

/// A map that the player has waited for is open.
class NewMapView : public ViewBase {
public:
    static void Describe(engine::Type<NewMapView>& type);

    std::string ClassName() const override { return "NewMapView"; }
    std::string ViewName() const override { return "new_map"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnPlay();

    void OnShow(const ViewDatas& datas) override; ///< with the map's id

private:
    engine::Ref<engine::Label> titleText; ///< the map's name
    engine::Ref<engine::RawImage> mainImage;
    engine::Ref<BgTextLayout> bgTextLayout;
    std::shared_ptr<MainLevel> mainLevel;
};

} // namespace vistoro
