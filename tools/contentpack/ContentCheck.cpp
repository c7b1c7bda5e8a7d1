#include "contentpack/ContentCheck.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/LoadHooks.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/Template.h"
#include "engine/scene/TemplateReader.h"

#include <algorithm>
#include <span>

namespace contentpack {

namespace {

/// Makes the objects and fills them, but runs none of their code.
void Check(std::span<const engine::Json> objects)
{
    engine::TemplateReader reader({});
    std::vector<engine::Ref<engine::Object>> made;
    for (const engine::Json& object : objects) {
        made.push_back(reader.Build(object, {}, {}));
    }
    reader.Fill();
    for (const auto& object : made) {
        engine::DestroyNow(object);
    }
}

} // namespace

std::vector<std::string> CheckContent(const std::filesystem::path& folder)
{
    std::vector<std::string> mistakes;
    const int listener = engine::Log::AddListener([&](const engine::LogLine& line) {
        // A mistake in an included template comes up again in all that include it.
        if (line.kind != engine::LogKind::Log
            && std::find(mistakes.begin(), mistakes.end(), line.text) == mistakes.end()) {
            mistakes.push_back(line.text);
        }
    });
    engine::Log::SetPrinting(false);
    {
        engine::AppOptions options;
        options.contentFolder = folder.string();
        options.dataFolder = (folder / "data").string();
        options.hasWindow = false;
        options.draws = false;
        engine::App app(options);
        engine::LoadHooks::SkipPictures();
        for (const std::string& name : engine::Assets::List(engine::AssetType::Template)) {
            if (const auto made = engine::Assets::LoadNow<engine::Template>(name)) {
                Check(std::span(&made->Expanded(), 1));
            }
        }
        for (const std::string& name : engine::Assets::List(engine::AssetType::Scene)) {
            if (const auto scene = engine::Assets::LoadNow<engine::SceneData>(name)) {
                Check(scene->Expanded());
            }
        }
        for (const std::string& name : engine::Assets::List(engine::AssetType::Data)) {
            engine::Assets::LoadNow(name, engine::AssetType::Data);
        }
    }
    engine::Log::SetPrinting(true);
    engine::Log::RemoveListener(listener);
    return mistakes;
}

} // namespace contentpack
