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

// What depends on the C++ type of a value is a few lines for each type; all else
// is compiled once, in the source. These templates stand in every file that
// describes a class, so each line in them costs the build seconds.

template <class T, class Rules = ValueType> class ValueTypeBase : public Rules {
public:
    void Copy(const void* from, void* to) const final { Out(to) = In(from); }

protected:
    static const T& In(const void* value) { return *static_cast<const T*>(value); }
    static T& Out(void* value) { return *static_cast<T*>(value); }

private:
    void* Make() const final { return new T(); }
    void Delete(void* value) const final { delete static_cast<T*>(value); }
};

Json WriteFloat(float value); ///< the shortest number that reads back as the same float
Json WriteVector(std::span<const float> parts, const char* names);
void ReadVector(std::span<float> parts, const char* names, const Json& data);
Color ReadColor(const Json& data, const JsonContext& context);
Json WriteDate(const DateTime& time);
DateTime ReadDate(const Json& data);
std::int64_t CheckRange(std::int64_t value, std::int64_t minimum, std::int64_t maximum);

template <class T> class PlainType final : public ValueTypeBase<T> {
    using Base = ValueTypeBase<T>;

public:
    ValueType::Kind GetKind() const override
    {
        return std::is_same_v<T, bool> ? ValueType::Kind::Bool
            : std::is_integral_v<T>    ? ValueType::Kind::Integer
            : std::is_arithmetic_v<T>  ? ValueType::Kind::Number
                                       : ValueType::Kind::Text;
    }
    Json Write(const void* value, const JsonContext&) const override
    {
        const T& plain = Base::In(value);
        if constexpr (std::is_same_v<T, float>) {
            return WriteFloat(plain);
        } else if constexpr (std::is_integral_v<T> && std::is_signed_v<T>) {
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
        } else if constexpr (std::is_same_v<T, std::uint64_t>) {
            plain = data.ToUnsigned();
        } else {
            using Limits = std::numeric_limits<T>;
            plain = static_cast<T>(CheckRange(data.ToInteger(), Limits::min(), Limits::max()));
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
    Json Write(const void* value, const JsonContext&) const override
    {
        return WriteVector(std::span(&In(value).r, 4), "rgba");
    }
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

class EnumRules : public ValueType {
public:
    Kind GetKind() const final { return Kind::Enum; }
    Json Write(const void* value, const JsonContext& context) const final;
    void Read(void* value, const Json& data, const JsonContext& context) const final;

protected:
    virtual std::int64_t Number(const void* value) const = 0;
    virtual void SetNumber(void* value, std::int64_t number) const = 0; ///< `FormatFailure` when it is out of range
};

template <class T> class EnumType final : public ValueTypeBase<T, EnumRules> {
public:
    std::span<const std::pair<std::string, std::int64_t>> EnumMembers() const override { return EnumMembersOf<T>(); }

private:
    using Limits = std::numeric_limits<std::underlying_type_t<T>>;
    std::int64_t Number(const void* value) const override { return static_cast<std::int64_t>(this->In(value)); }
    void SetNumber(void* value, std::int64_t number) const override
    {
        this->Out(value) = static_cast<T>(CheckRange(number, Limits::min(), Limits::max()));
    }
};

/// Lists: anything with `push_back`, and sets with `Add` or `insert`.
class ListRules : public ValueType {
public:
    Kind GetKind() const final { return Kind::List; }
    bool IsLeftOut(JsonFlavour flavour) const final { return IsSet() && flavour == JsonFlavour::Compact; }
    Json Write(const void* value, const JsonContext& context) const final;
    void Read(void* value, const Json& data, const JsonContext& context) const final;
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const final;

protected:
    virtual const ValueType& Item() const = 0;
    virtual bool IsSet() const = 0;
    virtual void Visit(const void* list, const std::function<void(const void* item)>& visit) const = 0;
    /// Makes the list anew, of this many items that `read` fills one by one.
    virtual void Fill(void* list, std::size_t count, const std::function<void(void* item)>& read) const = 0;
};

template <class T> class ListType final : public ValueTypeBase<T, ListRules> {
    using ItemType = typename T::value_type;
    static constexpr bool HasPlaces = requires(T list, ItemType item) { list.push_back(item); };

    const ValueType& Item() const override { return ValueTypeOf<ItemType>(); }
    bool IsSet() const override { return !HasPlaces; }
    void Visit(const void* list, const std::function<void(const void* item)>& visit) const override
    {
        for (const ItemType& item : this->In(list)) {
            visit(&item);
        }
    }
    void Fill(void* value, std::size_t count, const std::function<void(void* item)>& read) const override
    {
        T list;
        for (; count > 0; --count) {
            ItemType item {};
            read(&item);
            if constexpr (HasPlaces) {
                list.push_back(std::move(item));
            } else if constexpr (requires { list.Add(item); }) {
                list.Add(std::move(item));
            } else {
                list.insert(std::move(item));
            }
        }
        this->Out(value) = std::move(list);
    }
};

/// Maps. Keys are written as texts: numbers in digits, enums by name.
class MapRules : public ValueType {
public:
    Kind GetKind() const final { return Kind::Map; }
    bool IsLeftOut(JsonFlavour flavour) const final { return flavour == JsonFlavour::Compact; }
    Json Write(const void* value, const JsonContext& context) const final;
    void Read(void* value, const Json& data, const JsonContext& context) const final;
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const final;

protected:
    virtual const ValueType& Key() const = 0;
    virtual const ValueType& Value() const = 0;
    virtual void Visit(const void* map, const std::function<void(std::string key, const void* value)>& visit) const = 0;
    /// Makes the map anew, of this many entries that `read` fills one by one.
    virtual void Fill(void* map, std::size_t count, const std::function<void(void* key, void* value)>& read) const = 0;
};

template <class T, class K, class V> class MapType final : public ValueTypeBase<T, MapRules> {
    const ValueType& Key() const override { return ValueTypeOf<K>(); }
    const ValueType& Value() const override { return ValueTypeOf<V>(); }
    void Visit(const void* map, const std::function<void(std::string key, const void* value)>& visit) const override
    {
        for (const auto& [key, value] : this->In(map)) {
            visit(KeyText(key), &value);
        }
    }
    void Fill(void* value, std::size_t count, const std::function<void(void* key, void* value)>& read) const override
    {
        T map;
        for (; count > 0; --count) {
            K key {};
            V entry {};
            read(&key, &entry);
            map[key] = std::move(entry);
        }
        this->Out(value) = std::move(map);
    }
    static std::string KeyText(const K& key)
    {
        if constexpr (std::is_enum_v<K>) {
            return EnumName(key);
        } else if constexpr (std::is_arithmetic_v<K>) {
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
class RecordRules : public ValueType {
public:
    Kind GetKind() const final { return Kind::Record; }
    Json Write(const void* value, const JsonContext& context) const final;
    void Read(void* value, const Json& data, const JsonContext& context) const final;
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const final;
};

template <class T> class RecordType final : public ValueTypeBase<T, RecordRules> {
public:
    const TypeInfo* Class() const override { return &TypeOf<T>(); }
};

/// A reference to an object, a component or an asset. Only templates carry them.
class ReferenceRules : public ValueType {
public:
    Kind GetKind() const final { return Kind::Reference; }
    bool IsLeftOut(JsonFlavour flavour) const final { return flavour != JsonFlavour::Template; }
    Json Write(const void*, const JsonContext&) const final { return {}; }
    void Read(void* value, const Json& data, const JsonContext& context) const final;
    void Redirect(void* value, const std::function<Tracked*(Tracked*)>& change) const final;

protected:
    virtual bool Accepts(Tracked* target) const = 0;
    virtual Tracked* Target(const void* value) const = 0;
    virtual void SetTarget(void* value, Tracked* target) const = 0; ///< none when it is of another class
};

template <class T> class ReferenceType final : public ValueTypeBase<Ref<T>, ReferenceRules> {
    bool Accepts(Tracked* target) const override { return dynamic_cast<T*>(target) != nullptr; }
    Tracked* Target(const void* value) const override
    {
        return const_cast<std::remove_const_t<T>*>(this->In(value).Get());
    }
    void SetTarget(void* value, Tracked* target) const override { this->Out(value) = dynamic_cast<T*>(target); }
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
    using Type = std::conditional_t<std::is_arithmetic_v<T> || std::is_same_v<T, std::string>, PlainType<T>,
        std::conditional_t<std::is_enum_v<T>, EnumType<T>,
            std::conditional_t<IsVector<T>, VectorType<T>, RecordType<T>>>>;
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

// The types that most classes have members of are compiled in the source alone.
extern template const ValueType& ValueTypeOf<bool>();
extern template const ValueType& ValueTypeOf<int>();
extern template const ValueType& ValueTypeOf<std::int64_t>();
extern template const ValueType& ValueTypeOf<float>();
extern template const ValueType& ValueTypeOf<double>();
extern template const ValueType& ValueTypeOf<std::string>();
extern template const ValueType& ValueTypeOf<Vector2>();
extern template const ValueType& ValueTypeOf<Vector3>();
extern template const ValueType& ValueTypeOf<Rect>();
extern template const ValueType& ValueTypeOf<Color>();
extern template const ValueType& ValueTypeOf<DateTime>();
extern template const ValueType& ValueTypeOf<Actions>();
extern template const ValueType& ValueTypeOf<std::vector<int>>();
extern template const ValueType& ValueTypeOf<std::vector<float>>();
extern template const ValueType& ValueTypeOf<std::vector<std::string>>();
extern template const ValueType& ValueTypeOf<std::vector<Vector2>>();

} // namespace engine
