#pragma once

#include "engine/types/Ref.h"

#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace engine {

class Json;
class TypeInfo;
class ValueType;

/// "vistoro::SplashView", for messages about objects of any class.
std::string ReadableName(const std::type_info& type);

/// Base of the marks that a class can carry, such as the key of a view's template.
class Attribute {
public:
    virtual ~Attribute() = default;
};

/// One described member of a class.
class Field {
public:
    std::string name;
    const ValueType* type = nullptr;
    bool isPublic = true; ///< private members are filled by templates, not by the record flavour of JSON
    bool isProperty = false; ///< read and written through functions; the compact flavour leaves it out
    bool inJson = true;
    bool setByData = false; ///< private, yet read and written by the compact flavour too
    bool readOnly = false;

    /// How the options console groups, orders and labels it.
    std::string category;
    std::string label;
    int sort = 0;
    int place = 0; ///< in the order of declaration, operations included
    double minimum = 0, maximum = 0; ///< both 0: no limits
    double step = 1;

    /// Copies the member out of, or into, an object of the declaring class.
    /// `value` points at a variable of the member's C++ type.
    void Get(const void* object, void* value) const;
    void Set(void* object, const void* value) const;
    /// Where the member lies, or null for properties.
    void* Address(void* object) const { return isProperty ? nullptr : static_cast<char*>(object) + offset; }

private:
    template <class T> friend class Type;

    std::ptrdiff_t offset = 0; // of a member variable in the declaring class, in bytes
    std::function<void(const void* object, void* value)> get; // of a property
    std::function<void(void* object, const void* value)> set;
};

/// An operation that data can name: the target of a click or of a clip event.
struct Operation {
    std::string name;
    std::string category;
    std::string label;
    int sort = 0;
    int place = 0;
    std::function<void(void* object)> call;
};

/// What a class tells about itself: its names, its base, its members. Made once
/// per class by its `Describe` function; see `Type`.
class TypeInfo {
public:
    TypeInfo();
    ~TypeInfo();

    const std::string& Name() const { return name; } ///< "SplashView"
    const std::string& FullName() const { return fullName; } ///< "vistoro::SplashView"
    const TypeInfo* Base() const { return base; }
    bool Is(const TypeInfo& other) const; ///< the same class or one below it
    bool IsAbstract() const { return create == nullptr; }

    /// Members of this class alone, in order of declaration.
    std::span<const Field> OwnFields() const { return fields; }
    /// Calls `visit` for every member, those of the bases first. `object` may be
    /// null; what arrives points at the part that declares the field.
    void VisitFields(void* object, const std::function<void(const Field&, void* object)>& visit) const;
    void VisitOperations(void* object, const std::function<void(const Operation&, void* object)>& visit) const;
    /// Calls the operation of this name here or in a base; false when there is none.
    bool CallOperation(void* object, std::string_view operation) const;

    /// The nearest attribute of this kind, looked up through the bases.
    template <class A> const A* FindAttribute() const
    {
        for (const TypeInfo* type = this; type != nullptr; type = type->base) {
            for (const auto& attribute : type->attributes) {
                if (const auto* found = dynamic_cast<const A*>(attribute.get())) {
                    return found;
                }
            }
        }
        return nullptr;
    }

    /// Makes an object of the class; null for abstract classes. For classes that
    /// are `Tracked` (components among them) `createTracked` gives the same as its base.
    void* (*create)() = nullptr;
    Tracked* (*createTracked)() = nullptr;
    void (*destroy)(void*) = nullptr;
    /// From the tracked base to the class itself, as the members above expect it.
    void* (*fromTracked)(Tracked*) = nullptr;
    /// A component without its own per-frame or late callback costs nothing in a frame.
    bool hasUpdate = true;
    bool hasLateUpdate = true;

private:
    template <class T> friend class Type;
    friend class TypeRegistry;

    void SetName(std::string_view compilerText); ///< "... [with T = vistoro::SplashView; ...]"
    Field& AddField(std::string_view name, const ValueType& type);
    Operation& AddOperation(std::string_view name, std::function<void(void* object)> call);
    void AddAttribute(Attribute* attribute);

    std::string name;
    std::string fullName;
    const TypeInfo* base = nullptr;
    void* (*toBase)(void*) = nullptr;
    std::vector<Field> fields;
    std::vector<Operation> operations;
    std::vector<std::unique_ptr<Attribute>> attributes;
};

/// The description of a class, made on first use. Works for every class with a
/// static `Describe(engine::Type<T>&)`.
template <class T> const TypeInfo& TypeOf();

/// All classes that data and tables may find by name, in the order in which
/// they were registered. Each folder has one function that registers its own.
class TypeRegistry {
public:
    template <class T> static void Register() { Add(TypeOf<T>()); }
    static void Add(const TypeInfo& type); ///< again: no effect

    /// By short or full name; null when unknown. A short name that two classes
    /// share finds the one registered first.
    static const TypeInfo* Find(std::string_view name);
    static std::vector<const TypeInfo*> All();
    static std::vector<const TypeInfo*> SubclassesOf(const TypeInfo& base); ///< direct ones
    template <class A> static std::vector<const TypeInfo*> WithAttribute()
    {
        auto types = All();
        std::erase_if(types, [](const TypeInfo* type) { return type->FindAttribute<A>() == nullptr; });
        return types;
    }
};

} // namespace engine
