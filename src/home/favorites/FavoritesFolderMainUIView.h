#pragma once

#include "core/ViewBase.h"
#include "engine/ui/RecyclingList.h"
#include "home/favorites/FavoritesFolderModel.h"

namespace vistoro {

/// The folder of finished pictures.
class FavoritesFolderMainUIView : public ViewBase, public engine::ListSource {
public:
    static void Describe(engine::Type<FavoritesFolderMainUIView>& type);

    std::string ClassName() const override { return "FavoritesFolderMainUIView"; }
    std::string ViewName() const override { return "favorites_folder"; }
    EViewLayer ViewLayer() const override { return EViewLayer::TipLayer; }
    EViewShow ViewShow() const override { return EViewShow::None; }
    EViewClose ViewClose() const override { return EViewClose::None; }

    void OnShow(const ViewDatas& datas) override;

    int CellCount(engine::RecyclingList& list) override;
    float CellHeight(engine::RecyclingList&, int) override { return RowHeight; }
    engine::Ref<engine::ListCell> CellFor(engine::RecyclingList& list, int index) override;

private:
    static constexpr float RowHeight = 640;

    std::vector<FavoritesItemData> pictures;
    engine::Ref<engine::Template> row; ///< a `FavoritesRow`
    engine::Ref<engine::RecyclingList> rows;
    engine::Ref<engine::Object> emptyHint; ///< shows while there is none
};

} // namespace vistoro
