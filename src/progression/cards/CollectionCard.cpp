#include "progression/cards/CollectionCard.h"

#include "content/ResourceSubstitutionManager.h"
#include "core/EngineExtensions.h"
#include "core/UIGray.h"
#include "data/NativeDataManager.h"
#include "data/WhereIsItemViewData.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "engine/ui/RawImage.h"

namespace vistoro {

void CollectionCard::Describe(engine::Type<CollectionCard>& type)
{
    type.Base<engine::Component>();
    type.Field("peopleImage", &CollectionCard::peopleImage);
    type.Field("loading", &CollectionCard::loading);
    type.Field("newText", &CollectionCard::newText);
}

void CollectionCard::SetData(const std::string& card)
{
    cardName = card;
    peopleImage->SetEnabled(false);
    EngineExtensions::UpdateActive(loading, true);
    EngineExtensions::UpdateActive(newText, false);
    if (const auto asset = ResourceSubstitutionManager::Instance().GetCardAssets(card)) {
        asset->GetThumbnailAsset({ this, [this, card](const engine::Ref<engine::Texture>& texture, const std::string&) {
                                      if (card == cardName) { // it may show another one by now
                                          SetSprite(texture);
                                      }
                                  } });
    }
}

void CollectionCard::SetSprite(const engine::Ref<engine::Texture>& texture)
{
    peopleImage->SetTexture(texture);
    peopleImage->SetEnabled(true);
    EngineExtensions::UpdateActive(loading, false);
    EngineExtensions::UpdateActive(newText, NativeDataManager::GetNativeData<WhereIsItemViewData>()->IsShown(cardName));
    Refresh();
}

void CollectionCard::Refresh()
{
    if (GetGolden() && !isHeldBack) {
        UIGray::Recovery(peopleImage);
    } else {
        UIGray::SetUIGray(peopleImage);
    }
}

void CollectionCard::HoldBack(bool value)
{
    isHeldBack = value;
    Refresh();
}

bool CollectionCard::GetGolden() const
{
    return NativeDataManager::GetNativeData<WhereIsItemViewData>()->IsCollected(cardName);
}

} // namespace vistoro
