#include "engine/scene/Template.h"

#include "engine/app/Log.h"
#include "engine/assets/Bundle.h"
#include "engine/scene/ObjectCopier.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/TemplateExpander.h"
#include "engine/scene/TemplateReader.h"

namespace engine {

Template::Template(Json data, Ref<Bundle> home) : data(std::move(data)), home(std::move(home)) { }
Template::~Template() = default;

const Json& Template::Expanded()
{
    if (isExpanding) {
        Log::Error(data.Where() + ": the template '" + Name() + "' includes itself");
        static const Json nothing = Json::Object();
        return nothing;
    }
    if (!isExpanded) {
        isExpanding = true;
        Json expanded = TemplateExpander(home).Expand(data);
        isExpanding = false;
        data = std::move(expanded);
        isExpanded = true;
    }
    return data;
}

Ref<Object> Instantiate(const Ref<Template>& source, const Ref<Object>& parent)
{
    TemplateReader reader(source->Home());
    const Ref<Object> copy = reader.Build(source->Expanded(), parent, {});
    reader.Fill();
    copy->SetName(copy->Name() + "(Clone)"); // only now: the data may refer to the root by its name
    reader.Activate();
    return copy;
}

Ref<Object> Clone(const Ref<Object>& source, const Ref<Object>& parent)
{
    return ObjectCopier().Copy(*source, parent);
}

SceneData::SceneData(Json data, Ref<Bundle> home) : data(std::move(data)), home(std::move(home)) { }
SceneData::~SceneData() = default;

Json::List SceneData::Expanded() const
{
    Json::List objects;
    for (const Json& object : data["objects"].Items()) {
        objects.push_back(TemplateExpander(home).Expand(object));
    }
    return objects;
}

void SceneData::Build(const Ref<Scene>& scene) const
{
    const Json::List objects = Expanded(); // must outlive the reader
    TemplateReader reader(home);
    for (const Json& object : objects) {
        reader.Build(object, {}, scene);
    }
    reader.Fill();
    reader.Activate();
}

} // namespace engine
