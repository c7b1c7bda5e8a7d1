#pragma once

#include "engine/ui/RecyclingList.h"
#include "home/favorites/FavoritesFolderModel.h"

#include <span>

namespace engine {
class Label;
class RawImage;
class Texture;
} // namespace engine

namespace vistoro {

/// One picture in the folder. The large picture may still be on its way; then a tap does nothing yet.
/// The folder has few of these and fills them again and again while it scrolls.
class FavoritesItem : public engine::Component {
public:
    static void Describe(engine::Type<FavoritesItem>& type);

    void Show(const FavoritesItemData& item);
    void OnTap();

private:
    void ShowThumbnail(const engine::Ref<engine::Texture>& texture, const std::string& assetID);
    void FetchPicture();
    void ShowWhetherItComes();

    engine::Ref<engine::Label> nameText, passTimeText;
    engine::Ref<engine::RawImage> thumbnail;
    engine::Ref<engine::Object> vipFrame; ///< around premium maps
    engine::Ref<engine::Object> loading; ///< the large picture comes

    FavoritesItemData m_itemData;
};

/// The pictures that lie side by side.
class FavoritesRow : public engine::ListCell {
public:
    static void Describe(engine::Type<FavoritesRow>& type);

    static constexpr int Length = 2;

    /// The last row may have fewer.
    void Show(std::span<const FavoritesItemData> pictures);

private:
    std::vector<engine::Ref<FavoritesItem>> items;
};

} // namespace vistoro
