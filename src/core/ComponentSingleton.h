#pragma once

#include "engine/app/App.h"
#include "engine/scene/Component.h"
#include "engine/types/TypeInfo.h"

#include <string>
#include <vector>

namespace vistoro {

/// Where the instance of a `ComponentSingleton` comes from.
enum class EComponentSingletonType {
    ExitsInScene = 0, ///< it stands in a loaded scene
    LoadedFromTemplate = 1,
    CreateOnNewSceneObject = 2,
};

/// Every component singleton carries this attribute in its `Describe` function.
class ComponentSingletonAttribute : public engine::Attribute {
public:
    explicit ComponentSingletonAttribute(EComponentSingletonType createType, bool destroyOnLoad = false,
        std::string templateLoadPath = {}, bool allowSetInstance = false)
        : ComponentSingletonAttribute(
            std::vector { createType }, destroyOnLoad, std::move(templateLoadPath), allowSetInstance)
    {
    }
    ComponentSingletonAttribute(std::vector<EComponentSingletonType> createTypes, bool destroyOnLoad = false,
        std::string templateLoadPath = {}, bool allowSetInstance = false)
        : SingletonCreateTypes(std::move(createTypes)),
          DestroyOnLoad(destroyOnLoad),
          TemplateLoadPath(std::move(templateLoadPath)),
          AllowSetInstance(allowSetInstance)
    {
    }

    std::vector<EComponentSingletonType> SingletonCreateTypes; ///< tried in this order
    bool DestroyOnLoad; ///< false: it survives every change of scene
    std::string TemplateLoadPath;
    bool AllowSetInstance;
};

/// The part of `ComponentSingleton` that does not depend on the manager's class.
class ComponentSingletonBase : public engine::Component {
public:
    static void Describe(engine::Type<ComponentSingletonBase>& type);

protected:
    static engine::Ref<engine::Component> Generate(const engine::TypeInfo& type);
    static bool MaySetInstance(const engine::TypeInfo& type);
};

/// Base of managers that live on a scene object because they need frames, child
/// objects or references set in the scene. The instance is found or made on first
/// access, as the class's `ComponentSingletonAttribute` says. A copy that appears
/// later removes its own object; one that is there before the first access does
/// not register itself.
template <class T> class ComponentSingleton : public ComponentSingletonBase {
public:
    /// Empty only when every way of getting the instance failed; the next access tries again.
    static engine::Ref<T> Instance()
    {
        TouchInstance();
        return Stored();
    }
    static void SetInstance(const engine::Ref<T>& instance)
    {
        if (MaySetInstance(engine::TypeOf<T>())) {
            Stored() = instance;
        }
    }
    static bool InstanceExists() { return static_cast<bool>(Stored()); }
    static void DestroyInstance(bool wholeObject)
    {
        if (const engine::Ref<T> instance = std::exchange(Stored(), nullptr)) {
            if (wholeObject) {
                engine::Destroy(engine::Ref<engine::Object>(&instance->GetObject()));
            } else {
                engine::Destroy(engine::Ref<engine::Component>(instance));
            }
        }
    }
    static void TouchInstance()
    {
        if (!Stored()) {
            Stored() = dynamic_cast<T*>(Generate(engine::TypeOf<T>()).Get());
        }
    }
    void Touch() { }

    /// Subclasses that override this call the base first.
    void OnCreate() override
    {
        if (Stored() && Stored() != static_cast<const T*>(this)) {
            engine::Destroy(engine::Ref<engine::Object>(&GetObject()));
        }
    }

private:
    struct Holder {
        engine::Ref<T> instance;
    };
    static engine::Ref<T>& Stored() { return engine::PerRun<Holder>().instance; }
};

} // namespace vistoro
