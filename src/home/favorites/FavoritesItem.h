#pragma once

#include "engine/scene/Component.h"
#include "home/favorites/FavoritesFolderModel.h"

namespace engine {
class Label;
class RawImage;
} // namespace engine

namespace vistoro {

/// One picture in the folder. The large picture may still be on its way; then a tap does nothing yet.
class FavoritesItem : public engine::Component {
public:
    static void Describe(engine::Type<FavoritesItem>& type);

    void Show(const FavoritesItemData& item);
    void OnTap();

private:
    void FetchPicture();

    engine::Ref<engine::Label> nameText, passTimeText;
    engine::Ref<engine::RawImage> thumbnail;
    engine::Ref<engine::Object> vipFrame; ///< around premium maps
    engine::Ref<engine::Object> loading; ///< the large picture comes

    FavoritesItemData m_itemData;
};

} // namespace vistoro
