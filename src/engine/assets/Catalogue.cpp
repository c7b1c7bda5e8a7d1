/*
 * Finds the shelf on which a named asset lies. The first call in a run reads catalogue.json in the
 * content folder and opens a container for each bundle it names; later calls use the same shelves.
 * A failure there is logged, not raised, so lookups go on with whatever was opened.
 */
#include "engine/assets/Catalogue.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/assets/Bundle.h"
#include "engine/types/Failure.h"

#include <filesystem>
#include <fstream>

namespace engine {

namespace {

std::filesystem::path ContentFolder()
{
    const std::string& set = App::Current().Options().contentFolder;
    // Without a set folder, `content` beside the running program is used, whatever the working
    // directory is.
    return set.empty() ? std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content"
                       : std::filesystem::path(set);
}

/// Opened on first use. The list of bundles is a file of its own, so that nothing
/// else that lies in the folder counts.
struct CatalogueState {
    CatalogueState()
    {
        const std::filesystem::path folder = ContentFolder(), list = folder / "catalogue.json";
        try {
            std::ifstream file(list, std::ios::binary);
            if (!file) {
                // Caught below, so that a missing list is logged like a damaged one.
                throw FileNotFound("it is missing");
            }
            const std::string text { std::istreambuf_iterator<char>(file), {} };
            const Json names = Json::Parse(text);
            for (const Json& name : names["bundles"].Items()) {
                // The first bundle that fails ends the loop: those before it stay on the shelves,
                // those after it are not opened.
                shelves.push_back(
                    std::make_unique<AssetShelf>(std::make_shared<Container>((folder / name.ToText()).string(), 0)));
            }
        } catch (...) {
            Log::Error("The shipped assets (" + list.string()
                + ") cannot be opened: " + DescribeFailure(std::current_exception()));
        }
    }

    std::vector<std::unique_ptr<AssetShelf>> shelves;
};

} // namespace

const std::vector<std::unique_ptr<AssetShelf>>& Catalogue::Shelves()
{
    return PerRun<CatalogueState>().shelves;
}

AssetShelf* Catalogue::ShelfWith(std::string_view name, AssetType type, const Ref<Bundle>& home)
{
    // The given bundle goes before the shipped assets, so its asset hides a shipped one of the
    // same name and type. Among the shipped ones the first in the list wins.
    if (home && home->Shelf().Has(name, type)) {
        return &home->Shelf();
    }
    for (const auto& shelf : Shelves()) {
        if (shelf->Has(name, type)) {
            return shelf.get();
        }
    }
    return nullptr;
}

} // namespace engine
