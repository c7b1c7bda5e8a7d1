#include "engine/assets/DataAsset.h"

#include "engine/types/Type.h"

namespace engine {

void DataAsset::Describe(Type<DataAsset>&) { }

std::unique_ptr<Asset> DataAsset::Read(const Json& data, ReferenceResolver& resolver)
{
    const std::string name = data["type"].IsText() ? data["type"].ToText() : "";
    const TypeInfo* type = TypeRegistry::Find(name);
    if (type == nullptr || type->createTracked == nullptr || !type->Is(TypeOf<DataAsset>())) {
        throw FormatFailure(data.Where() + ": there is no data class '" + name + "'");
    }
    std::unique_ptr<DataAsset> asset(static_cast<DataAsset*>(type->createTracked()));
    ReadObject(*type, type->fromTracked(asset.get()), data, { JsonFlavour::Template, &resolver });
    asset->AfterRead();
    return asset;
}

} // namespace engine
