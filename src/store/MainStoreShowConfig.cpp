#include "store/MainStoreShowConfig.h"

#include "content/GameAssetMgr.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"

namespace vistoro {

void StoreProductCategory::Describe(engine::Type<StoreProductCategory>& type)
{
    type.Field("propsType", &StoreProductCategory::propsType);
    type.Field("singleSpriteItem", &StoreProductCategory::singleSpriteItem);
    type.Field("name_il", &StoreProductCategory::name_il);
    type.Field("exchange_cost", &StoreProductCategory::exchange_cost);
    type.Field("product_id", &StoreProductCategory::product_id);
}

void MainStoreShowConfig::Describe(engine::Type<MainStoreShowConfig>& type)
{
    type.Base<DataAsset>();
    type.Field("categorys", &MainStoreShowConfig::categorys);
}

engine::Ref<MainStoreShowConfig> MainStoreShowConfig::Instance()
{
    return dynamic_cast<MainStoreShowConfig*>(GameAssetMgr::Instance()->LoadAsset<engine::DataAsset>(address).Get());
}

const StoreProductCategory* MainStoreShowConfig::Find(PropsType prop) const
{
    for (const StoreProductCategory& category : categorys) {
        if (category.propsType == prop) {
            return &category;
        }
    }
    return nullptr;
}

} // namespace vistoro
