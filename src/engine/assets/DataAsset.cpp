/*
 * Turns JSON into an object of the class that its "type" names: it looks the class up, creates the
 * object, fills its members, names it and lets it finish in `AfterRead`.
 */
#include "engine/assets/DataAsset.h"

#include "engine/types/Type.h"

namespace engine {

void DataAsset::Describe(Type<DataAsset>&) { }

std::unique_ptr<Asset> DataAsset::Read(const Json& data, ReferenceResolver& resolver, std::string name)
{
    const std::string className = data["type"].IsText() ? data["type"].ToText() : "";
    const TypeInfo* type = TypeRegistry::Find(className);
    // The last test is what makes the cast below valid.
    if (type == nullptr || type->createTracked == nullptr || !type->Is(TypeOf<DataAsset>())) {
        throw FormatFailure(data.Where() + ": there is no data class '" + className + "'");
    }
    // Owned before it is filled, so a failing read frees it.
    std::unique_ptr<DataAsset> asset(static_cast<DataAsset*>(type->createTracked()));
    ReadObject(*type, type->fromTracked(asset.get()), data, { JsonFlavour::Template, &resolver });
    asset->SetName(std::move(name)); // its complaints tell who they are about
    asset->AfterRead();
    return asset;
}

} // namespace engine
