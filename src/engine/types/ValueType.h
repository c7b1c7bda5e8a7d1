#pragma once

#include "engine/json/Json.h"
#include "engine/types/Actions.h"
#include "engine/types/TypeInfo.h"
#include "engine/types/Vector.h"

#include <optional>

namespace engine {

/// Which rules a value is written and read by.
enum class JsonFlavour {
    Record, ///< public members and properties; maps and sets; missing things are null
    Compact, ///< public fields and marked private ones; no maps; missing things are empty
    Template, ///< scenes and templates: every member, references included
};

/// Turns names in data into the objects and assets they stand for.
class ReferenceResolver {
public:
    virtual ~ReferenceResolver() = default;
    /// The target of a reference written as `data`, or null. `accepts` tells
    /// whether a candidate is of the class that the field wants.
    virtual Tracked* Resolve(const Json& data, const std::function<bool(Tracked*)>& accepts) = 0;
    /// The operation written as "Object:Operation"; empty when there is none.
    virtual NamedAction ResolveAction(const Json& data) = 0;
    /// The colour that the theme knows by this name.
    virtual std::optional<Color> ResolveColor(std::string_view name) = 0;
    /// One line of complaint about a member that cannot be read; `data` is what it says.
    virtual void Report(const Json& data, const std::string& message) = 0;
};

struct JsonContext {
    JsonFlavour flavour = JsonFlavour::Record;
    ReferenceResolver* resolver = nullptr;
};

/// How values of one C++ type become data and back. There is one object per
/// type, made by `ValueTypeOf`.
class ValueType {
public:
    enum class Kind { Bool, Integer, Number, Text, Enum, List, Map, Record, Reference, Other };

    virtual ~ValueType() = default;
    virtual Kind GetKind() const = 0;
    virtual Json Write(const void* value, const JsonContext& context) const = 0;
    /// Replaces the value. Raises `FormatFailure` when the data does not fit.
    virtual void Read(void* value, const Json& data, const JsonContext& context) const = 0;
    /// Whether the flavour leaves members of this type out, as the compact one does with maps.
    virtual bool IsLeftOut(JsonFlavour) const { return false; }
    /// For enums: the member names in order of their numbers.
    virtual std::span<const std::pair<std::string, std::int64_t>> EnumMembers() const { return {}; }
    /// For records and references: the class.
    virtual const TypeInfo* Class() const { return nullptr; }
    /// Puts other targets in the place of references, after a copy was made.
    virtual void Redirect(void*, const std::function<Tracked*(Tracked*)>&) const { }
    /// A scratch variable of the type, for `Field::get` and `set`.
    std::shared_ptr<void> MakeVariable() const;
    virtual void Copy(const void* from, void* to) const = 0;

private:
    virtual void* Make() const = 0;
    virtual void Delete(void* value) const = 0;
};

template <class T> const ValueType& ValueTypeOf();

} // namespace engine

#include "engine/types/ValueTypes.inl"
