#include "home/favorites/FavoritesItem.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/EngineExtensions.h"
#include "core/ViewMgr.h"
#include "data/FirstPassTimeSaveData.h"
#include "data/NativeDataManager.h"
#include "engine/text/DateText.h"
#include "engine/text/Label.h"
#include "engine/text/LocalizedLabel.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"
#include "home/favorites/FavoritesFolderBigImageUIView.h"
#include "home/finished/FinishedPicture.h"
#include "home/maps/MapName.h"

namespace vistoro {

using engine::Ref;

namespace {

/// Maps that were passed before days were noted get today's.
engine::DateTime FirstPassOf(const std::string& mapId)
{
    const auto times = NativeDataManager::GetNativeData<FirstPassTimeSaveData>();
    times->SetFirstPassTime(ELevelType::Find_It, mapId);
    return *times->FirstPassTimeDic.Find(FirstPassTimeSaveData::KeyOf(mapId));
}

} // namespace

void FavoritesItem::Describe(engine::Type<FavoritesItem>& type)
{
    type.Base<Component>();
    type.Field("nameText", &FavoritesItem::nameText);
    type.Field("passTimeText", &FavoritesItem::passTimeText);
    type.Field("thumbnail", &FavoritesItem::thumbnail);
    type.Field("vipFrame", &FavoritesItem::vipFrame);
    type.Field("loading", &FavoritesItem::loading);
    type.Operation("OnTap", &FavoritesItem::OnTap);
}

void FavoritesItem::Show(const FavoritesItemData& item)
{
    m_itemData = item;
    EngineExtensions::UpdateActive(vipFrame, item.IsVipMap);
    ShowMapName(nameText, item.MapId);
    engine::LocalizedLabel::Write(passTimeText, [day = FirstPassOf(item.MapId)] { return engine::DateText(day); });
    thumbnail->SetEnabled(false); // it may show another map's
    if (const Ref<MapAsset> map = ResourceSubstitutionManager::Instance().GetMapAsset(item.MapId)) {
        map->GetThumbnailAsset({ this, &FavoritesItem::ShowThumbnail });
    }
    FetchPicture();
}

void FavoritesItem::ShowThumbnail(const Ref<engine::Texture>& texture, const std::string& assetID)
{
    if (assetID == ResourceSubstitutionManager::GetMainThumbnailNameAssetID(m_itemData.MapId)) {
        thumbnail->SetTexture(texture);
        thumbnail->SetEnabled(true);
    }
}

void FavoritesItem::FetchPicture()
{
    ShowWhetherItComes();
    const Ref<MapPictureAsset> picture = ResourceSubstitutionManager::Instance().GetMapPictureAsset(m_itemData.MapId);
    if (picture && !picture->IsAvailable()) {
        picture->PictureAsset().OnceSaved({ this, &FavoritesItem::ShowWhetherItComes });
        picture->TryDownLoadAssets();
        picture->PictureAsset().TryMoveForward(true); // before the maps that load by themselves
    }
}

void FavoritesItem::ShowWhetherItComes()
{
    EngineExtensions::UpdateActive(loading, !FinishedPicture::IsThere(m_itemData.MapId));
}

void FavoritesItem::OnTap()
{
    if (FinishedPicture::IsThere(m_itemData.MapId)) {
        ViewMgr::Instance()->ShowView<FavoritesFolderBigImageUIView>({ .data = ViewDatas::Of(m_itemData.MapId) });
    }
}

void FavoritesRow::Describe(engine::Type<FavoritesRow>& type)
{
    type.Base<ListCell>();
    type.Field("items", &FavoritesRow::items);
}

void FavoritesRow::Show(std::span<const FavoritesItemData> pictures)
{
    for (std::size_t i = 0; i < items.size(); ++i) {
        EngineExtensions::UpdateActive(&items[i]->GetObject(), i < pictures.size());
        if (i < pictures.size()) {
            items[i]->Show(pictures[i]);
        }
    }
}

} // namespace vistoro
