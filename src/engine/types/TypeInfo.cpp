/*
 * Keeps what classes describe about themselves and uses it to reach members of objects through
 * untyped pointers. `SetName` and the `Add` functions fill a `TypeInfo` while `TypeOf` runs. Later
 * visits and calls walk from a class to its bases, and `toBase` adjusts the object pointer at each
 * step to fit the class whose member is used. The registry holds plain pointers to these
 * descriptions, so they must outlive it.
 */
#include "engine/types/TypeInfo.h"

#include "engine/types/ValueType.h"

#include <algorithm>
#include <cstdlib>

#include <cxxabi.h>

namespace engine {

namespace {

/// Filled once at start-up from explicit lists and the same in every run, so it
/// belongs to the process and not to one app.
std::vector<const TypeInfo*>& Registered()
{
    static std::vector<const TypeInfo*> types;
    return types;
}

} // namespace

std::string ReadableName(const std::type_info& type)
{
    // The demangled text is allocated with malloc, so it is copied before `free`. On failure it is
    // null; then the raw name serves and `free` does nothing.
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
    std::string readable = name == nullptr ? type.name() : name;
    std::free(name);
    return readable;
}

// `object` must point at the part that declares the field, as `VisitFields` passes it, because
// `offset` counts from there.
void Field::Get(const void* object, void* value) const
{
    if (isProperty) {
        get(object, value);
    } else {
        type->Copy(static_cast<const char*>(object) + offset, value);
    }
}

// A read-only property has an empty `set`, and calling that throws `std::bad_function_call`, so
// `readOnly` must be checked first.
void Field::Set(void* object, const void* value) const
{
    if (isProperty) {
        set(object, value);
    } else {
        type->Copy(value, static_cast<char*>(object) + offset);
    }
}

TypeInfo::TypeInfo() = default;
TypeInfo::~TypeInfo() = default;

void TypeInfo::SetName(std::string_view compilerText)
{
    // The name runs from behind "T = " to the next ";" or "]". Without a namespace `rfind` gives
    // npos, and adding 1 wraps to 0, which keeps the whole name.
    const auto start = compilerText.find("T = ") + 4;
    fullName = compilerText.substr(start, compilerText.find_first_of(";]", start) - start);
    name = fullName.substr(fullName.rfind(':') + 1);
}

Field& TypeInfo::AddField(std::string_view fieldName, const ValueType& type)
{
    // Fields and operations share one count: after two fields, an operation gets place 2 and the
    // next field 3.
    const auto place = static_cast<int>(fields.size() + operations.size());
    // Growth of `fields` invalidates this reference, so a field's options must be set before the
    // next field is added.
    Field& field = fields.emplace_back();
    field.name = fieldName;
    field.type = &type;
    field.place = place;
    return field;
}

Operation& TypeInfo::AddOperation(std::string_view operationName, std::function<void(void*)> call)
{
    const auto place = static_cast<int>(fields.size() + operations.size());
    return operations.emplace_back(Operation { std::string(operationName), {}, {}, 0, place, std::move(call) });
}

void TypeInfo::AddAttribute(Attribute* attribute)
{
    attributes.emplace_back(attribute);
}

bool TypeInfo::Is(const TypeInfo& other) const
{
    for (const TypeInfo* type = this; type != nullptr; type = type->base) {
        if (type == &other) {
            return true;
        }
    }
    return false;
}

void TypeInfo::VisitFields(void* object, const std::function<void(const Field&, void*)>& visit) const
{
    if (base != nullptr) {
        base->VisitFields(object == nullptr ? nullptr : toBase(object), visit);
    }
    for (const Field& field : fields) {
        visit(field, object);
    }
}

void TypeInfo::VisitOperations(void* object, const std::function<void(const Operation&, void*)>& visit) const
{
    if (base != nullptr) {
        base->VisitOperations(object == nullptr ? nullptr : toBase(object), visit);
    }
    for (const Operation& operation : operations) {
        visit(operation, object);
    }
}

bool TypeInfo::CallOperation(void* object, std::string_view operation) const
{
    // Own operations are tried first, so one with the same name as a base's hides it.
    for (const Operation& own : operations) {
        if (own.name == operation) {
            own.call(object);
            return true;
        }
    }
    return base != nullptr && base->CallOperation(toBase(object), operation);
}

void TypeRegistry::Add(const TypeInfo& type)
{
    auto& types = Registered();
    if (std::find(types.begin(), types.end(), &type) == types.end()) {
        types.push_back(&type);
    }
}

const TypeInfo* TypeRegistry::Find(std::string_view name)
{
    for (const TypeInfo* type : Registered()) {
        if (type->Name() == name || type->FullName() == name) {
            return type;
        }
    }
    return nullptr;
}

std::vector<const TypeInfo*> TypeRegistry::All()
{
    return Registered();
}

std::vector<const TypeInfo*> TypeRegistry::SubclassesOf(const TypeInfo& base)
{
    // This is a copy, so erasing from it leaves the registry whole.
    auto types = Registered();
    std::erase_if(types, [&](const TypeInfo* type) { return type->Base() != &base; });
    return types;
}

} // namespace engine
