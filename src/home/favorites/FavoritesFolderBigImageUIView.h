#pragma once

#include "core/ViewBase.h"
#include "store/BannerManager.h"

#include <optional>

namespace engine {
class RawImage;
class Texture;
} // namespace engine

namespace vistoro {

class TouchScaleController;

/// One finished picture on the whole screen, to look at closely and to save.
class FavoritesFolderBigImageUIView : public ViewBase {
public:
    static void Describe(engine::Type<FavoritesFolderBigImageUIView>& type);

    std::string ClassName() const override { return "FavoritesFolderBigImageUIView"; }
    std::string ViewName() const override { return "favorites_picture"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnSave();

    void OnInitView() override;
    void OnShow(const ViewDatas& datas) override; ///< with the map's id
    void OnClose() override;

private:
    void OnLoaded(const engine::Ref<engine::Texture>& texture);
    void FillScreen();

    engine::Ref<engine::RawImage> bigImage;
    engine::Ref<TouchScaleController> touchArea;
    engine::Ref<engine::Object> saveButton; ///< comes with the picture: until then the album is seen
    std::string mapId;
    std::optional<NoBanner> noBanner;
};

} // namespace vistoro
