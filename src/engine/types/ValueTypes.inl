#pragma once

// The value types that described members may have.

#include "engine/json/JsonConvert.h"
#include "engine/types/DateTime.h"
#include "engine/types/EnumNames.h"
#include "engine/types/OrderedMap.h"

#include <limits>
#include <map>
#include <set>

namespace engine {

namespace detail {

template <class T> class ValueTypeBase : public ValueType {
public:
    std::shared_ptr<void> MakeVariable() const final { return std::make_shared<T>(); }

protected:
    static const T& In(const void* value) { return *static_cast<const T*>(value); }
    static T& Out(void* value) { return *static_cast<T*>(value); }
};

Json WriteFloat(float value); ///< the shortest number that reads back as the same float
Json WriteVector(std::span<const float> parts, const char* names);
void ReadVector(std::span<float> parts, const char* names, const Json& data);
Json WriteColor(const Color& color, const JsonContext& context);
Color ReadColor(const Json& data, const JsonContext& context);
Json WriteDate(const DateTime& time);
DateTime ReadDate(const Json& data);
std::int64_t ReadEnum(const Json& data, std::span<const std::pair<std::string, std::int64_t>> members);
std::int64_t CheckRange(std::int64_t value, std::int64_t minimum, std::int64_t maximum);

template <class T> class PlainType final : public ValueTypeBase<T> {
    using Base = ValueTypeBase<T>;

public:
    ValueType::Kind GetKind() const override
    {
        return std::is_same_v<T, bool> ? ValueType::Kind::Bool
            : std::is_integral_v<T>    ? ValueType::Kind::Integer
            : std::is_arithmetic_v<T>  ? ValueType::Kind::Number
            : std::is_enum_v<T>        ? ValueType::Kind::Enum
                                       : ValueType::Kind::Text;
    }
    Json Write(const void* value, const JsonContext&) const override
    {
        const T& plain = Base::In(value);
        if constexpr (std::is_same_v<T, float>) {
            return WriteFloat(plain);
        } else if constexpr (std::is_enum_v<T> || (std::is_integral_v<T> && std::is_signed_v<T>)) {
            return static_cast<std::int64_t>(plain);
        } else if constexpr (std::is_integral_v<T> && !std::is_same_v<T, bool>) {
            return static_cast<std::uint64_t>(plain);
        } else {
            return plain;
        }
    }
    void Read(void* value, const Json& data, const JsonContext&) const override
    {
        T& plain = Base::Out(value);
        if (data.IsNull()) {
            plain = T();
        } else if constexpr (std::is_same_v<T, bool>) {
            plain = data.ToBool();
        } else if constexpr (std::is_same_v<T, std::string>) {
            plain = data.ToText();
        } else if constexpr (std::is_floating_point_v<T>) {
            plain = static_cast<T>(data.ToNumber());
        } else if constexpr (std::is_enum_v<T>) {
            using Limits = std::numeric_limits<std::underlying_type_t<T>>;
            plain = static_cast<T>(CheckRange(ReadEnum(data, EnumMembersOf<T>()), Limits::min(), Limits::max()));
        } else if constexpr (std::is_same_v<T, std::uint64_t>) {
            plain = data.ToUnsigned();
        } else {
            using Limits = std::numeric_limits<T>;
            plain = static_cast<T>(CheckRange(data.ToInteger(), Limits::min(), Limits::max()));
        }
    }
    std::span<const std::pair<std::string, std::int64_t>> EnumMembers() const override
    {
        if constexpr (std::is_enum_v<T>) {
            return EnumMembersOf<T>();
        } else {
            return {};
        }
    }
};

template <class T> class VectorType final : public ValueTypeBase<T> {
    using Base = ValueTypeBase<T>;
    static constexpr std::size_t Size = sizeof(T) / sizeof(float);

public:
    ValueType::Kind GetKind() const override { return ValueType::Kind::Other; }
    Json Write(const void* value, const JsonContext&) const override
    {
        return WriteVector(std::span(&Base::In(value).x, Size), "xyzw");
    }
    void Read(void* value, const Json& data, const JsonContext&) const override
    {
        ReadVector(std::span(&Base::Out(value).x, Size), "xyzw", data);
    }
};

class RectType final : public ValueTypeBase<Rect> {
public:
    Kind GetKind() const override { return Kind::Other; }
    Json Write(const void* value, const JsonContext&) const override;
    void Read(void* value, const Json& data, const JsonContext&) const override;
};

class ColorType final : public ValueTypeBase<Color> {
public:
    Kind GetKind() const override { return Kind::Other; }
    Json Write(const void* value, const JsonContext& context) const override { return WriteColor(In(value), context); }
    void Read(void* value, const Json& data, const JsonContext& context) const override
    {
        Out(value) = ReadColor(data, context);
    }
};

class DateType final : public ValueTypeBase<DateTime> {
public:
    Kind GetKind() const override { return Kind::Other; }
    Json Write(const void* value, const JsonContext&) const override { return WriteDate(In(value)); }
    void Read(void* value, const Json& data, const JsonContext&) const override { Out(value) = ReadDate(data); }
};

/// Lists: anything with `push_back`, and sets with `Add` or `insert`.
template <class T> class ListType final : public ValueTypeBase<T> {
    using Base = ValueTypeBase<T>;
    using Item = typename T::value_type;
    static constexpr bool IsSet = !requires(T list, Item item) { list.push_back(item); };

public:
    ValueType::Kind GetKind() const override { return ValueType::Kind::List; }
    bool IsLeftOut(JsonFlavour flavour) const override { return IsSet && flavour == JsonFlavour::Compact; }
    Json Write(const void* value, const JsonContext& context) const override
    {
        Json::List items;
        items.reserve(Base::In(value).size());
        for (const Item& item : Base::In(value)) {
            items.push_back(ValueTypeOf<Item>().Write(&item, context));
        }
        return items;
    }
    void Read(void* value, const Json& data, const JsonContext& context) const override
    {
        if (!data.IsList() && !data.IsNull()) {
            throw FormatFailure("A list is expected");
        }
        T list;
        for (const Json& entry : data.Items()) {
            Item item {};
            ValueTypeOf<Item>().Read(&item, entry, context);
            if constexpr (!IsSet) {
                list.push_back(std::move(item));
            } else if constexpr (requires { list.Add(item); }) {
                list.Add(std::move(item));
            } else {
                list.insert(std::move(item));
            }
        }
        Base::Out(value) = std::move(list);
    }
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const override
    {
        if constexpr (!IsSet && !std::is_same_v<Item, bool>) {
            for (Item& item : Base::Out(value)) {
                ValueTypeOf<Item>().Redirect(&item, change);
            }
        }
    }
};

/// Maps. Keys are written as texts: numbers in digits, enums by name.
template <class T, class Key, class Value> class MapType final : public ValueTypeBase<T> {
    using Base = ValueTypeBase<T>;

public:
    ValueType::Kind GetKind() const override { return ValueType::Kind::Map; }
    bool IsLeftOut(JsonFlavour flavour) const override { return flavour == JsonFlavour::Compact; }
    Json Write(const void* value, const JsonContext& context) const override
    {
        Json::Members members;
        members.reserve(Base::In(value).size());
        for (const auto& [key, entry] : Base::In(value)) {
            members.emplace_back(KeyText(key), ValueTypeOf<Value>().Write(&entry, context));
        }
        return members;
    }
    void Read(void* value, const Json& data, const JsonContext& context) const override
    {
        if (!data.IsObject() && !data.IsNull()) {
            throw FormatFailure("An object is expected");
        }
        T map;
        for (const auto& [name, entry] : data.Fields()) {
            Key key {};
            ValueTypeOf<Key>().Read(&key, Json(name), context);
            Value item {};
            ValueTypeOf<Value>().Read(&item, entry, context);
            map[key] = std::move(item);
        }
        Base::Out(value) = std::move(map);
    }
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const override
    {
        for (auto& [key, entry] : Base::Out(value)) {
            ValueTypeOf<Value>().Redirect(&entry, change);
        }
    }

private:
    static std::string KeyText(const Key& key)
    {
        if constexpr (std::is_enum_v<Key>) {
            return EnumName(key);
        } else if constexpr (std::is_arithmetic_v<Key>) {
            return std::to_string(key);
        } else {
            return key;
        }
    }
};

/// A value that may be missing: null in records, the empty value in the compact flavour.
template <class T> class OptionalType final : public ValueTypeBase<std::optional<T>> {
    using Base = ValueTypeBase<std::optional<T>>;

public:
    ValueType::Kind GetKind() const override { return ValueTypeOf<T>().GetKind(); }
    bool IsLeftOut(JsonFlavour flavour) const override { return ValueTypeOf<T>().IsLeftOut(flavour); }
    const TypeInfo* Class() const override { return ValueTypeOf<T>().Class(); }
    Json Write(const void* value, const JsonContext& context) const override
    {
        const std::optional<T>& optional = Base::In(value);
        if (!optional && context.flavour != JsonFlavour::Compact) {
            return {};
        }
        const T empty {};
        return ValueTypeOf<T>().Write(optional ? &*optional : &empty, context);
    }
    void Read(void* value, const Json& data, const JsonContext& context) const override
    {
        std::optional<T>& optional = Base::Out(value);
        if (data.IsNull()) {
            optional.reset();
            return;
        }
        T read = std::move(optional).value_or(T {}); // a record keeps members that the data does not name
        ValueTypeOf<T>().Read(&read, data, context);
        optional = std::move(read);
    }
};

/// A class with a `Describe` function, held by value.
template <class T> class RecordType final : public ValueTypeBase<T> {
    using Base = ValueTypeBase<T>;

public:
    ValueType::Kind GetKind() const override { return ValueType::Kind::Record; }
    const TypeInfo* Class() const override { return &TypeOf<T>(); }
    Json Write(const void* value, const JsonContext& context) const override
    {
        return WriteObject(TypeOf<T>(), value, context);
    }
    void Read(void* value, const Json& data, const JsonContext& context) const override
    {
        if (data.IsNull()) {
            Base::Out(value) = T();
            return;
        }
        ReadObject(TypeOf<T>(), value, data, context);
    }
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const override
    {
        RedirectFields(TypeOf<T>(), value, change);
    }
};

/// A reference to an object, a component or an asset. Only templates carry them.
template <class T> class ReferenceType final : public ValueTypeBase<Ref<T>> {
    using Base = ValueTypeBase<Ref<T>>;

public:
    ValueType::Kind GetKind() const override { return ValueType::Kind::Reference; }
    bool IsLeftOut(JsonFlavour flavour) const override { return flavour != JsonFlavour::Template; }
    Json Write(const void*, const JsonContext&) const override { return {}; }
    void Read(void* value, const Json& data, const JsonContext& context) const override
    {
        if (context.resolver == nullptr) {
            return;
        }
        Base::Out(value) =
            data.IsNull() ? Ref<T>() : Ref<T>(dynamic_cast<T*>(context.resolver->Resolve(data, [](Tracked* candidate) {
                return dynamic_cast<T*>(candidate) != nullptr;
            })));
    }
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const override
    {
        if (T* target = Base::Out(value).Get()) {
            Base::Out(value) = Ref<T>(dynamic_cast<T*>(change(const_cast<std::remove_const_t<T>*>(target))));
        }
    }
};

/// A list of "Object:Operation" texts; only templates carry them.
class ActionsType final : public ValueTypeBase<Actions> {
public:
    Kind GetKind() const override { return Kind::Other; }
    bool IsLeftOut(JsonFlavour flavour) const override { return flavour != JsonFlavour::Template; }
    Json Write(const void*, const JsonContext&) const override { return {}; }
    void Read(void* value, const Json& data, const JsonContext& context) const override;
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const override;
};

template <class T>
inline constexpr bool IsVector = std::is_same_v<T, Vector2> || std::is_same_v<T, Vector3> || std::is_same_v<T, Vector4>;

template <class T> struct Chosen {
    using Type = std::conditional_t<std::is_arithmetic_v<T> || std::is_enum_v<T> || std::is_same_v<T, std::string>,
        PlainType<T>, std::conditional_t<IsVector<T>, VectorType<T>, RecordType<T>>>;
};
template <> struct Chosen<Color> {
    using Type = ColorType;
};
template <> struct Chosen<Rect> {
    using Type = RectType;
};
template <> struct Chosen<DateTime> {
    using Type = DateType;
};
template <> struct Chosen<Actions> {
    using Type = ActionsType;
};
template <class T> struct Chosen<Ref<T>> {
    using Type = ReferenceType<T>;
};
template <class T> struct Chosen<std::optional<T>> {
    using Type = OptionalType<T>;
};
template <class T> struct Chosen<std::vector<T>> {
    using Type = ListType<std::vector<T>>;
};
template <class T> struct Chosen<std::set<T>> {
    using Type = ListType<std::set<T>>;
};
template <class T> struct Chosen<OrderedSet<T>> {
    using Type = ListType<OrderedSet<T>>;
};
template <class K, class V> struct Chosen<std::map<K, V>> {
    using Type = MapType<std::map<K, V>, K, V>;
};
template <class K, class V> struct Chosen<OrderedMap<K, V>> {
    using Type = MapType<OrderedMap<K, V>, K, V>;
};

} // namespace detail

template <class T> const ValueType& ValueTypeOf()
{
    static const typename detail::Chosen<T>::Type type;
    return type;
}

} // namespace engine
