#include "engine/storage/Folders.h"

#include "engine/app/App.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <filesystem>
#include <memory>

namespace fs = std::filesystem;

namespace engine {

namespace {

std::string Take(char* text)
{
    const std::unique_ptr<char, decltype(&SDL_free)> owned(text, &SDL_free);
    return text == nullptr ? std::string() : text;
}

std::string Absolute(const std::string& path)
{
    const fs::path normal = fs::absolute(path).lexically_normal();
    return normal.has_filename() ? normal.string() : normal.parent_path().string();
}

struct FolderPaths {
    std::string persistent, content;

    FolderPaths()
    {
        const AppOptions& options = App::Current().Options();
        const std::string data =
            options.dataFolder.empty() ? Take(SDL_GetPrefPath(nullptr, options.title.c_str())) : options.dataFolder;
        if (data.empty()) {
            throw FileFailure("There is no folder for the user's data");
        }
        persistent = Absolute(data);
        Files::CreateFolder(persistent);
        fs::permissions(persistent, fs::perms::owner_all);
        content = Absolute(options.contentFolder.empty() ? Take(SDL_GetBasePath()) + "content" : options.contentFolder);
    }
};

} // namespace

const std::string& Folders::Persistent()
{
    return PerRun<FolderPaths>().persistent;
}

const std::string& Folders::Content()
{
    return PerRun<FolderPaths>().content;
}

std::int64_t Folders::FreeBytes()
{
    return static_cast<std::int64_t>(fs::space(Persistent()).available);
}

void Folders::Prepare()
{
    PerRun<FolderPaths>();
}

} // namespace engine
