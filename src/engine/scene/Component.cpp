#include "engine/scene/Component.h"

#include "engine/scene/SceneLoop.h"
#include "engine/types/Type.h"

namespace engine {

void Component::Describe(Type<Component>& type)
{
    type.Property("enabled", &Component::IsEnabled, &Component::SetEnabled).NotInJson();
}

Object& Component::GetObject() const
{
    if (object == nullptr) {
        ThrowNullReference();
    }
    return *object;
}

void Component::SetEnabled(bool value)
{
    if (enabled == value) {
        return;
    }
    enabled = value;
    // While a template is being filled there is no object in a tree yet.
    if (object != nullptr && isCreated && Exists()) {
        SceneLoop::Refresh(*this);
    }
}

bool Component::IsRunning() const
{
    return isRunning && Exists();
}

Routine Component::StartRoutine(Task<> task)
{
    if (!Exists() || !GetObject().IsActiveInTree()) {
        throw InvalidOperation("A routine cannot start on the inactive object '" + GetObject().Path() + "'");
    }
    return Routines::Start(std::move(task), this);
}

void Component::StopAllRoutines()
{
    Routines::StopAll(*this);
}

} // namespace engine
