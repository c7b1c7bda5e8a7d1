#pragma once

#include "core/ViewBase.h"

namespace engine {
class Template;
}

namespace vistoro {

/// The folder of finished pictures.
class FavoritesFolderMainUIView : public ViewBase {
public:
    static void Describe(engine::Type<FavoritesFolderMainUIView>& type);

    std::string ClassName() const override { return "FavoritesFolderMainUIView"; }
    std::string ViewName() const override { return "favorites_folder"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

private:
    engine::Ref<engine::Template> item; ///< a `FavoritesItem`
    engine::Ref<engine::Object> content; ///< the grid that holds them
    engine::Ref<engine::Object> emptyHint; ///< shows while there is none
};

} // namespace vistoro
