#include "widgets/SceneMarks.h"

#include "engine/types/Type.h"

namespace vistoro {

void DontDestroy::Describe(engine::Type<DontDestroy>& type)
{
    type.Base<Component>();
}

void SceneUIHelperEditorMarker::Describe(engine::Type<SceneUIHelperEditorMarker>& type)
{
    type.Base<Component>();
}

void Help::Describe(engine::Type<Help>& type)
{
    type.Base<Component>();
}

void ComponentDependency::Describe(engine::Type<ComponentDependency>& type)
{
    type.Base<Component>();
    type.Field("_spriteSkin", &ComponentDependency::_spriteSkin);
}

void AnimationSendEvent::Describe(engine::Type<AnimationSendEvent>& type)
{
    type.Base<Component>();
    type.Operation("OnChestUnLockAnimationFinish", &AnimationSendEvent::OnChestUnLockAnimationFinish);
}

} // namespace vistoro
