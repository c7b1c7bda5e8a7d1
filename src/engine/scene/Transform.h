#pragma once

#include "engine/types/Matrix.h"
#include "engine/types/Ref.h"

#include <cstdint>
#include <memory>

namespace engine {

class Json;
class Object;
template <class T> class Type;

/// Where an object is: position, rotation (degrees) and scale within its parent,
/// y up. Every object has exactly one; objects of views have a `RectTransform`.
/// It is a tween target of its own.
class Transform : public Tracked {
public:
    static void Describe(Type<Transform>& type);

    Object& GetObject() const { return *object; }

    const Vector3& LocalPosition() const
    {
        Settle();
        return localPosition;
    }
    const Vector3& LocalAngles() const { return localAngles; }
    const Vector3& LocalScale() const { return localScale; }
    virtual void SetLocalPosition(const Vector3& position);
    void SetLocalAngles(const Vector3& degrees);
    void SetLocalScale(const Vector3& scale);

    Vector3 Position() const { return LocalToWorld().origin; }
    Vector3 Angles() const { return LocalToWorld().Angles(); }
    Vector3 WorldScale() const { return LocalToWorld().Scale(); }
    void SetPosition(const Vector3& position);
    void SetAngles(const Vector3& degrees);

    Vector3 ToWorld(const Vector3& localPoint) const { return LocalToWorld().Point(localPoint); }
    Vector3 ToLocal(const Vector3& worldPoint) const { return LocalToWorld().Inverse().Point(worldPoint); }

    /// Worked out on demand and kept until something above it moves.
    const Matrix& LocalToWorld() const;

    /// Grows whenever the object's place in the world may have changed, through
    /// itself or an ancestor. Whoever caches something by place compares it.
    std::uint32_t Version() const { return version; }

    /// Reads "position", "rotation" (about z, or all three) and "scale" (one or all).
    virtual void Read(const Json& data);
    /// Takes over everything but the parent from another place of the same kind.
    virtual void CopyFrom(const Transform& other);

    /// A new place of the kind that children of this object need.
    virtual std::unique_ptr<Transform> MakeForChild() const { return std::make_unique<Transform>(); }
    /// Another one of this very kind.
    virtual std::unique_ptr<Transform> MakeForSibling() const { return std::make_unique<Transform>(); }

protected:
    /// Marks this place and all below it as moved. Overrides see every change of
    /// their own or an ancestor's place; they only take notes, they move nothing.
    virtual void OnMoved() { }
    void MarkMoved();
    /// Places that follow their parent's size work out `localPosition` here.
    virtual void Settle() const { }

    Transform* Parent() const;

    mutable Vector3 localPosition;

private:
    friend class Object;
    friend class SceneLoop;

    /// Takes this place in the world, as well as position, angles and scale can express it.
    void PlaceInWorld(const Matrix& place);

    Object* object = nullptr; // the owner; it outlives its transform
    Vector3 localAngles, localScale { 1, 1, 1 };
    mutable Matrix localToWorld;
    mutable bool isStale = true;
    std::uint32_t version = 0;
};

} // namespace engine
