#pragma once

#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/scene/Object.h"

namespace engine {

/// A piece of behaviour on an object. Subclasses override the callbacks they
/// need; a failure that leaves one is logged and ends that call only.
class Component : public Tracked {
public:
    static void Describe(Type<Component>& type);

    Object& GetObject() const;
    Transform& GetTransform() const { return GetObject().GetTransform(); }
    /// The class this component was made as.
    const TypeInfo& GetType() const { return *type; }

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool value);
    /// Enabled, on an object that is active with all its ancestors.
    bool IsRunning() const;

    template <class T> Ref<T> GetComponent() const { return GetObject().GetComponent<T>(); }

    /// Runs the task at once up to its first wait, then frame by frame. It ends
    /// for good when this component's object is deactivated or destroyed.
    Routine StartRoutine(Task<> task);
    void StopAllRoutines();

    /// Once, at first activation, before the call that caused it returns. All
    /// objects of a template exist and are filled before the first one runs.
    virtual void OnCreate() { }
    virtual void OnEnable() { }
    /// Once, before the first frame in which the component takes part.
    virtual void OnStart() { }
    virtual void OnUpdate() { }
    /// After the frame's tweens and animations.
    virtual void OnLateUpdate() { }
    virtual void OnDisable() { }
    /// Once, after `OnDisable`, and only if `OnCreate` has run.
    virtual void OnDestroy() { }

    /// Children of the object came, went or changed places. Take notes only.
    virtual void OnChildrenChanged() { }

    /// Before the component's fields are written to data, and after they were read.
    virtual void BeforeWrite() { }
    virtual void AfterRead() { }

    /// Earlier components are called earlier in a frame.
    std::uint64_t CreationNumber() const { return creationNumber; }

private:
    friend class Object;
    friend class SceneLoop;
    friend class TemplateReader;
    friend class ObjectCopier;
    friend void Destroy(const Ref<Component>& component);
    friend void DestroyNow(const Ref<Component>& component);

    Object* object = nullptr; // the owner; it outlives its components
    const TypeInfo* type = nullptr;
    std::uint64_t creationNumber = 0;
    bool enabled = true;
    bool isCreated = false, isRunning = false, isStarted = false;
};

/// Destroys an object with all below it, or one component. It no longer exists
/// from this call on, but its memory serves until the frame ends, so code
/// running in it may finish. Empty references are ignored.
void Destroy(const Ref<Object>& object);
void Destroy(const Ref<Component>& component);
/// The same, with everything gone when the call returns.
void DestroyNow(const Ref<Object>& object);
void DestroyNow(const Ref<Component>& component);

} // namespace engine

#include "engine/scene/ObjectQueries.inl"
