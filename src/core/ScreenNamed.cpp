/*
 * Looks a class name up in the type registry and turns a missing entry into a failure that quotes
 * the name.
 */
#include "core/ScreenNamed.h"

#include "engine/types/Failure.h"
#include "engine/types/TypeInfo.h"

namespace vistoro {

const engine::TypeInfo& ScreenNamed(std::string_view className)
{
    const engine::TypeInfo* type = engine::TypeRegistry::Find(className);
    if (type == nullptr) {
        throw engine::KeyNotFound("there is no screen called '" + std::string(className) + "'");
    }
    return *type;
}

} // namespace vistoro
