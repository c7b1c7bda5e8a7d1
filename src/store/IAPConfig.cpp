#include "store/IAPConfig.h"

#include "engine/app/App.h"
#include "engine/assets/Assets.h"
#include "engine/render/Texture.h"
#include "engine/types/Type.h"
#include "services/IAPDefine.h"

#include <algorithm>

namespace vistoro {

namespace {

template <class Condition> const IAPProduct* Find(const std::vector<IAPProduct>& products, Condition condition)
{
    const auto found = std::find_if(products.begin(), products.end(), condition);
    return found == products.end() ? nullptr : &*found;
}

} // namespace

void IAPProduct::Describe(engine::Type<IAPProduct>& type)
{
    type.Field("name", &IAPProduct::name);
    type.Field("androidID", &IAPProduct::androidID);
    type.Field("iosID", &IAPProduct::iosID);
    type.Field("type", &IAPProduct::type);
    type.Field("price", &IAPProduct::price);
    type.Field("itemIcon", &IAPProduct::itemIcon);
    type.Field("bonus", &IAPProduct::bonus);
}

void IAPConfig::Describe(engine::Type<IAPConfig>& type)
{
    type.Base<DataAsset>();
    type.Field("Products", &IAPConfig::Products);
}

engine::Ref<IAPConfig> IAPConfig::Instance()
{
    auto& instance = engine::PerRun<engine::Ref<IAPConfig>>();
    if (!instance) {
        instance = dynamic_cast<IAPConfig*>(engine::Assets::LoadNow<engine::DataAsset>("IAPConfig").Get());
    }
    return instance;
}

const IAPProduct* IAPConfig::GetProductByName(const std::string& name) const
{
    return Find(Products, [&](const IAPProduct& product) { return product.name == name; });
}

const IAPProduct* IAPConfig::GetProductByID(const std::string& storeId) const
{
    return Find(
        Products, [&](const IAPProduct& product) { return product.androidID == storeId || product.iosID == storeId; });
}

const IAPProduct* IAPConfig::GetRemoveADProduct() const
{
    return Find(Products, [](const IAPProduct& product) { return product.androidID == IAPDefine::GetRemoveADID(); });
}

} // namespace vistoro
