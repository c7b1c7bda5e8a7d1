#include "widgets/BeginBone.h"

#include "engine/anim/SkeletonGraphic.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Vector3;

void BeginBone::Describe(engine::Type<BeginBone>& type)
{
    type.Base<Component>();
    type.Field("skeletonGraphic", &BeginBone::skeletonGraphic);
    type.Field("boneName", &BeginBone::boneName);
    type.Field("followXYPosition", &BeginBone::followXYPosition);
    type.Field("followZPosition", &BeginBone::followZPosition);
    type.Field("followBoneRotation", &BeginBone::followBoneRotation);
    type.Field("followLocalScale", &BeginBone::followLocalScale);
    type.Field("followSkeletonFlip", &BeginBone::followSkeletonFlip);
    type.Field("offcetX", &BeginBone::offcetX);
    type.Field("offcetY", &BeginBone::offcetY);
}

void BeginBone::BegineBone()
{
    const auto bone = skeletonGraphic->FindBone(boneName);
    if (!bone) {
        return;
    }
    engine::Transform& own = GetTransform();
    if (GetObject().Parent() == &skeletonGraphic->GetObject()) {
        Vector3 place = own.LocalPosition();
        if (followXYPosition) {
            place.x = bone->position.x + offcetX;
            place.y = bone->position.y + offcetY;
        }
        own.SetLocalPosition({ place.x, place.y, followZPosition ? 0 : place.z });
        if (followBoneRotation) {
            own.SetLocalAngles({ 0, 0, bone->rotation });
        }
    }
    if (followLocalScale) {
        const bool isMirrored = followSkeletonFlip && skeletonGraphic->IsFlippedX() != skeletonGraphic->IsFlippedY();
        own.SetLocalScale({ bone->scale.x, isMirrored ? -bone->scale.y : bone->scale.y, 1 });
    }
}

} // namespace vistoro
