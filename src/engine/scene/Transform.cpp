#include "engine/scene/Transform.h"

#include "engine/scene/Object.h"
#include "engine/types/Type.h"

namespace engine {

namespace {

Vector3 ReadVector3(const Json& data, Vector3 value)
{
    ValueTypeOf<Vector3>().Read(&value, data, {});
    return value;
}

} // namespace

void Transform::Describe(Type<Transform>&) { }

void Transform::MarkMoved()
{
    isStale = true;
    ++version;
    OnMoved();
    if (object != nullptr) {
        object->VisitChildren([](Object& child) { child.GetTransform().MarkMoved(); });
    }
}

const Matrix& Transform::LocalToWorld() const
{
    if (isStale) {
        Settle();
        localToWorld = Matrix::From(localPosition, localAngles, localScale);
        if (const Transform* parent = Parent()) {
            localToWorld = parent->LocalToWorld() * localToWorld;
        }
        isStale = false;
    }
    return localToWorld;
}

Transform* Transform::Parent() const
{
    const Object* above = object == nullptr ? nullptr : object->ParentInTree();
    return above == nullptr ? nullptr : &above->GetTransform();
}

void Transform::SetLocalPosition(const Vector3& position)
{
    if (position == localPosition) {
        return; // setting what is there already costs nothing further on
    }
    localPosition = position;
    MarkMoved();
}

void Transform::SetLocalAngles(const Vector3& degrees)
{
    if (degrees != localAngles) {
        localAngles = degrees;
        MarkMoved();
    }
}

void Transform::SetLocalScale(const Vector3& scale)
{
    if (scale != localScale) {
        localScale = scale;
        MarkMoved();
    }
}

void Transform::SetPosition(const Vector3& position)
{
    const Transform* parent = Parent();
    SetLocalPosition(parent == nullptr ? position : parent->ToLocal(position));
}

void Transform::SetAngles(const Vector3& degrees)
{
    const Transform* parent = Parent();
    if (parent == nullptr) {
        SetLocalAngles(degrees);
        return;
    }
    const Matrix above = Matrix::From({}, parent->Angles(), { 1, 1, 1 });
    SetLocalAngles((above.Inverse() * Matrix::From({}, degrees, { 1, 1, 1 })).Angles());
}

void Transform::PlaceInWorld(const Matrix& place)
{
    const Transform* parent = Parent();
    const Matrix local = parent == nullptr ? place : parent->LocalToWorld().Inverse() * place;
    Vector3 scale = local.Scale();
    const bool isMirrored = (local.x.x * local.y.y - local.x.y * local.y.x) * local.z.z < 0;
    if (isMirrored) {
        scale.x = -scale.x;
    }
    SetLocalAngles(local.Angles());
    SetLocalScale(scale);
    SetLocalPosition(local.origin);
}

void Transform::Read(const Json& data)
{
    if (const Json* position = data.Find("position")) {
        SetLocalPosition(ReadVector3(*position, LocalPosition()));
    }
    if (const Json* rotation = data.Find("rotation")) {
        SetLocalAngles(rotation->IsNumber() ? Vector3(0, 0, static_cast<float>(rotation->ToNumber()))
                                            : ReadVector3(*rotation, localAngles));
    }
    if (const Json* scale = data.Find("scale")) {
        const float all = scale->IsNumber() ? static_cast<float>(scale->ToNumber()) : 1;
        SetLocalScale(scale->IsNumber() ? Vector3(all, all, all) : ReadVector3(*scale, localScale));
    }
}

void Transform::CopyFrom(const Transform& other)
{
    localPosition = other.LocalPosition();
    localAngles = other.localAngles;
    localScale = other.localScale;
    MarkMoved();
}

} // namespace engine
