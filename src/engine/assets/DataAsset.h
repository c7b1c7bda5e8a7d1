#pragma once

#include "engine/assets/Asset.h"

namespace engine {

class Json;
class ReferenceResolver;
template <class T> class Type;

/// Base of described objects that are shipped as data: sets of curves, settings,
/// animations. The file is JSON; its "type" names the class, all other members
/// are the object's. Register the classes like components.
class DataAsset : public Asset {
public:
    static void Describe(Type<DataAsset>& type);
    /// Makes the object that the data describes; a `FormatFailure` when there is no such class.
    static std::unique_ptr<Asset> Read(const Json& data, ReferenceResolver& resolver, std::string name);

    virtual void AfterRead() { }
};

} // namespace engine
