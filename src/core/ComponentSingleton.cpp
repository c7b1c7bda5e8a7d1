#include "core/ComponentSingleton.h"

#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Template.h"
#include "engine/types/Format.h"
#include "engine/types/Type.h"

namespace vistoro {

using engine::Component;
using engine::Object;
using engine::Ref;
using engine::TypeInfo;

namespace {

const ComponentSingletonAttribute* AttributeOf(const TypeInfo& type)
{
    const auto* attribute = type.FindAttribute<ComponentSingletonAttribute>();
    if (attribute == nullptr) {
        engine::Log::Error(engine::Format("{}: the ComponentSingletonAttribute is missing", type.FullName()));
    }
    return attribute;
}

Ref<Component> FindInScenes(const TypeInfo& type)
{
    for (const Ref<Component>& component : engine::Scenes::FindComponents<Component>()) {
        if (component->GetType().Is(type)) {
            return component;
        }
    }
    throw engine::InvalidOperation("there is none in the loaded scenes");
}

std::string ObjectName(const TypeInfo& type)
{
    return type.FullName() + "(Singleton)";
}

Ref<Component> LoadFromTemplate(const TypeInfo& type, const std::string& path)
{
    if (path.empty()) {
        throw engine::InvalidOperation("the template path is empty");
    }
    const Ref<engine::Template> source = engine::Assets::LoadNow<engine::Template>(path);
    if (!source) {
        throw engine::InvalidOperation("the template '" + path + "' is missing");
    }
    const Ref<Object> copy = engine::Instantiate(source);
    const Ref<Component> component = copy->GetComponent(type);
    if (!component) {
        engine::Destroy(copy);
        throw engine::InvalidOperation("the template '" + path + "' does not carry it");
    }
    copy->SetName(ObjectName(type));
    return component;
}

Ref<Component> CreateOnNewObject(const TypeInfo& type)
{
    const Ref<Object> object = Object::Create(ObjectName(type));
    try {
        return object->AddComponent(type);
    } catch (...) {
        engine::Destroy(object);
        throw;
    }
}

Ref<Component> Obtain(const TypeInfo& type, EComponentSingletonType way, const std::string& templatePath)
{
    switch (way) {
    case EComponentSingletonType::ExitsInScene:
        return FindInScenes(type);
    case EComponentSingletonType::LoadedFromTemplate:
        return LoadFromTemplate(type, templatePath);
    case EComponentSingletonType::CreateOnNewSceneObject:
        return CreateOnNewObject(type);
    }
    return {};
}

} // namespace

void ComponentSingletonBase::Describe(engine::Type<ComponentSingletonBase>& type)
{
    type.Base<Component>();
}

Ref<Component> ComponentSingletonBase::Generate(const TypeInfo& type)
{
    const ComponentSingletonAttribute* attribute = AttributeOf(type);
    if (attribute == nullptr) {
        return {};
    }
    for (const EComponentSingletonType& way : attribute->SingletonCreateTypes) {
        try {
            const Ref<Component> instance = Obtain(type, way, attribute->TemplateLoadPath);
            if (instance && !attribute->DestroyOnLoad) {
                instance->GetObject().KeepAlive();
            }
            return instance;
        } catch (const engine::Failure& failure) {
            if (&way == &attribute->SingletonCreateTypes.back()) { // an earlier way may fail quietly
                engine::Log::Error(engine::Format("{}: no instance, {}", type.FullName(), failure.what()));
            }
        }
    }
    return {};
}

bool ComponentSingletonBase::MaySetInstance(const TypeInfo& type)
{
    const ComponentSingletonAttribute* attribute = AttributeOf(type);
    if (attribute != nullptr && !attribute->AllowSetInstance) {
        engine::Log::Error(engine::Format("{}: setting the instance is not allowed", type.FullName()));
    }
    return attribute != nullptr && attribute->AllowSetInstance;
}

} // namespace vistoro
