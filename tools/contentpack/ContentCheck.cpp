#include "contentpack/ContentCheck.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Assets.h"
#include "engine/assets/LoadHooks.h"
#include "engine/scene/SceneData.h"
#include "engine/scene/Template.h"
#include "engine/scene/TemplateReader.h"
#include "engine/ui/Theme.h"

#include <algorithm>
#include <span>

namespace contentpack {

using engine::Json;

namespace {

/// Names that components look up themselves, and quietly: a missing text style or
/// text shows in the game, but is no error there.
void CheckNames(const Json& node, const Json& texts)
{
    for (const Json& component : node["components"].Items()) {
        const Json &style = component["style"], &key = component["key"];
        if (component["type"] == Json("Label") && style.IsText() && engine::Theme::TextStyle(style.ToText()).IsNull()) {
            engine::Log::Error(style.Where() + ": there is no text style '" + style.ToText() + "'");
        }
        if (component["type"] == Json("LocalizedLabel") && key.IsText() && texts.Find(key.ToText()) == nullptr) {
            engine::Log::Error(key.Where() + ": there is no text '" + key.ToText() + "' in assets/texts/en.json");
        }
    }
    for (const Json& child : node["children"].Items()) {
        CheckNames(child, texts);
    }
}

/// Makes the objects and fills them, but runs none of their code.
void Check(std::span<const Json> objects, const Json& texts)
{
    engine::TemplateReader reader({});
    std::vector<engine::Ref<engine::Object>> made;
    for (const Json& object : objects) {
        CheckNames(object, texts);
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
        if (line.kind > engine::LogKind::Warning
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
        const Json texts = Json::Parse(engine::Assets::PackagedText("texts/en").value_or("{}"));
        for (const std::string& name : engine::Assets::List(engine::AssetType::Template)) {
            if (const auto made = engine::Assets::LoadNow<engine::Template>(name)) {
                Check(std::span(&made->Expanded(), 1), texts);
            }
        }
        for (const std::string& name : engine::Assets::List(engine::AssetType::Scene)) {
            if (const auto scene = engine::Assets::LoadNow<engine::SceneData>(name)) {
                Check(scene->Expanded(), texts);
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
