#include "widgets/EffecrManager.h"

#include "core/EngineExtensions.h"
#include "engine/scene/Template.h"
#include "engine/types/Type.h"

namespace vistoro {

void EffecrManager::Describe(engine::Type<EffecrManager>& type)
{
    type.Base<ComponentSingletonBase>();
    type.Attribute(ComponentSingletonAttribute(EComponentSingletonType::ExitsInScene));
    type.Field("cloud", &EffecrManager::cloud);
}

void EffecrManager::ShowEffect()
{
    if (cloudObjects.empty()) {
        MakeClouds();
    }
    for (const auto& each : cloudObjects) {
        EngineExtensions::UpdateActive(each, true);
    }
}

void EffecrManager::HitEffect()
{
    for (const auto& each : cloudObjects) {
        EngineExtensions::UpdateActive(each, false);
    }
}

void EffecrManager::MakeClouds()
{
    for (int i = 1; i <= 3; ++i) {
        const engine::Ref<engine::Object> made = engine::Instantiate(cloud, &GetObject());
        made->GetTransform().SetPosition({ 25, 23.0f * static_cast<float>(i) }); // one for each third of the picture
        cloudObjects.push_back(made);
    }
}

} // namespace vistoro
