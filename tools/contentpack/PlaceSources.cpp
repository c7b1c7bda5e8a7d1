#include "contentpack/PlaceSources.h"

#include "contentpack/Cache.h"
#include "engine/types/Failure.h"

namespace contentpack {

namespace fs = std::filesystem;
using engine::Json;

namespace {

Json ReadSettings(const fs::path& folder)
{
    const fs::path file = folder / "place.json";
    return fs::exists(file) ? ReadJson(file) : Json::Object();
}

} // namespace

PlaceSources::PlaceSources(const fs::path& folder)
    : shared(folder.parent_path() / "shared"),
      base(folder),
      own(folder),
      settings(ReadSettings(folder))
{
    const auto place = [&](const std::string& name) {
        fs::path found = own.parent_path() / name;
        if (!fs::exists(found / "ground.svg")) {
            throw engine::FormatFailure((own / "place.json").string() + ": there is no drawn place '" + name + "'");
        }
        return found;
    };
    if (const Json* name = settings.Find("base")) {
        base = place(name->ToText());
        Json all = ReadSettings(base);
        for (const auto& [setting, value] : settings.Fields()) {
            all.Set(setting, value);
        }
        settings = std::move(all);
    }
    if (const Json* names = settings.Find("borrows")) {
        for (const Json& name : names->Items()) {
            borrowed.push_back(place(name.ToText()));
        }
    }
    if (const Json* wanted = settings.Find("light")) {
        light = Light(*wanted);
    }
}

std::vector<fs::path> PlaceSources::Folders() const
{
    return IsVariant() ? std::vector { shared, base, own } : std::vector { shared, own };
}

std::vector<fs::path> PlaceSources::Files(const std::string& name) const
{
    std::vector<fs::path> files;
    for (const fs::path& folder : Folders()) {
        if (fs::exists(folder / name)) {
            files.push_back(folder / name);
        }
    }
    return files;
}

} // namespace contentpack
