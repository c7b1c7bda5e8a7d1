#pragma once

#include "engine/types/TypeInfo.h"
#include "engine/types/ValueType.h"

#include <bit>

namespace engine {

class Component;

/// The options of the field just described; each call gives back itself.
class FieldOptions {
public:
    explicit FieldOptions(engine::Field& field) : field(field) { }
    FieldOptions& Private() { return field.isPublic = false, *this; }
    FieldOptions& SetByData() { return field.isPublic = false, field.setByData = true, *this; }
    FieldOptions& NotInJson() { return field.inJson = false, *this; }
    FieldOptions& Category(std::string name) { return field.category = std::move(name), *this; }
    FieldOptions& Label(std::string text) { return field.label = std::move(text), *this; }
    FieldOptions& Sort(int order) { return field.sort = order, *this; }
    FieldOptions& Range(double minimum, double maximum)
    {
        return field.minimum = minimum, field.maximum = maximum, *this;
    }
    FieldOptions& Step(double size) { return field.step = size, *this; }

private:
    engine::Field& field;
};

class OperationOptions {
public:
    explicit OperationOptions(engine::Operation& operation) : operation(operation) { }
    OperationOptions& Category(std::string name) { return operation.category = std::move(name), *this; }
    OperationOptions& Label(std::string text) { return operation.label = std::move(text), *this; }
    OperationOptions& Sort(int order) { return operation.sort = order, *this; }

private:
    engine::Operation& operation;
};

/// Handed to a class's `Describe` function, which names its base, its members
/// and its attributes. Include it in sources only.
///
///     void SplashView::Describe(engine::Type<SplashView>& type)
///     {
///         type.Base<engine::Component>();
///         type.Field("slider", &SplashView::slider);
///     }
///
/// That one list serves templates, both JSON flavours, the view manager's tables
/// and the options console.
template <class T> class Type {
public:
    explicit Type(TypeInfo& info) : info(info) { }

    template <class B> void Base()
    {
        info.base = &TypeOf<B>();
        info.toBase = [](void* object) -> void* { return static_cast<B*>(static_cast<T*>(object)); };
    }

    /// A member variable.
    template <class M, class Owner> FieldOptions Field(std::string_view name, M Owner::*member)
    {
        engine::Field& field = info.AddField(name, ValueTypeOf<M>());
        // What such a pointer holds on all platforms that we build for: the place in the object, in bytes.
        field.offset = std::bit_cast<std::ptrdiff_t>(static_cast<M T::*>(member));
        return FieldOptions(field);
    }

    /// A value behind functions: `get(const T&) -> M`, `set(T&, M)`. Both may be
    /// member function pointers.
    template <class Get, class Set> FieldOptions Property(std::string_view name, Get get, Set set)
    {
        using M = std::decay_t<std::invoke_result_t<Get, const T&>>;
        engine::Field& field = ReadProperty<M>(name, get);
        field.set = [set](void* object, const void* value) {
            std::invoke(set, *static_cast<T*>(object), *static_cast<const M*>(value));
        };
        return FieldOptions(field);
    }
    template <class Get> FieldOptions Property(std::string_view name, Get get)
    {
        engine::Field& field = ReadProperty<std::decay_t<std::invoke_result_t<Get, const T&>>>(name, get);
        field.readOnly = true;
        return FieldOptions(field);
    }

    /// An operation without arguments that data and the options console may call by name.
    OperationOptions Operation(std::string_view name, void (T::*operation)())
    {
        return OperationOptions(
            info.AddOperation(name, [operation](void* object) { (static_cast<T*>(object)->*operation)(); }));
    }

    template <class A> void Attribute(A attribute) { info.AddAttribute(new A(std::move(attribute))); }

    /// Fills in what the compiler knows; `TypeOf` calls it before `Describe`.
    void Complete();

private:
    template <class M, class Get> engine::Field& ReadProperty(std::string_view name, Get get)
    {
        engine::Field& field = info.AddField(name, ValueTypeOf<M>());
        field.isProperty = true;
        field.get = [get](const void* object, void* value) {
            *static_cast<M*>(value) = std::invoke(get, *static_cast<const T*>(object));
        };
        return field;
    }

    TypeInfo& info;
};

template <class T> void Type<T>::Complete()
{
    info.SetName(__PRETTY_FUNCTION__);
    if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
        info.create = []() -> void* { return new T(); };
        info.destroy = [](void* object) { delete static_cast<T*>(object); };
        if constexpr (std::is_base_of_v<Tracked, T>) {
            info.createTracked = []() -> Tracked* { return new T(); };
        }
    }
    if constexpr (std::is_base_of_v<Tracked, T>) {
        info.fromTracked = [](Tracked* object) -> void* { return static_cast<T*>(object); };
    }
    // An override that is not accessible from here counts as present.
    if constexpr (requires { &T::OnUpdate; }) {
        info.hasUpdate = !std::is_same_v<decltype(&T::OnUpdate), void (Component::*)()>;
    }
    if constexpr (requires { &T::OnLateUpdate; }) {
        info.hasLateUpdate = !std::is_same_v<decltype(&T::OnLateUpdate), void (Component::*)()>;
    }
}

// Never inlined, since sources that only know the class's name link to it.
template <class T> [[gnu::noinline]] const TypeInfo& TypeOf()
{
    static const TypeInfo& described = []() -> const TypeInfo& {
        static TypeInfo info;
        Type<T> type(info);
        type.Complete();
        T::Describe(type);
        return info;
    }();
    return described;
}

} // namespace engine
