#include "engine/storage/Folders.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/storage/Files.h"

#include <SDL_filesystem.h>
#include <SDL_stdinc.h>

#include <cstdlib>
#include <filesystem>
#include <memory>

namespace fs = std::filesystem;

namespace engine {

namespace {

/// For users without any folder of their own: nothing can be read or written there.
constexpr const char* Nowhere = "/dev/null/data";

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
    bool isLasting = false;

    FolderPaths()
    {
        const AppOptions& options = App::Current().Options();
        const std::string data =
            options.dataFolder.empty() ? Take(SDL_GetPrefPath(nullptr, options.title.c_str())) : options.dataFolder;
        persistent = data.empty() ? Nowhere : Absolute(data);
        std::error_code error; // a folder that somebody else made keeps its rights
        fs::create_directories(persistent, error);
        fs::permissions(persistent, fs::perms::owner_all, error);
        isLasting = Files::CanWriteIn(persistent);
        if (!isLasting) {
            Log::Warning("'" + persistent + "' can't be written to: nothing will be kept");
        }
        content = Absolute(options.contentFolder.empty() ? Take(SDL_GetBasePath()) + "content" : options.contentFolder);
    }
};

} // namespace

const std::string& Folders::Persistent()
{
    return PerRun<FolderPaths>().persistent;
}

bool Folders::IsLasting()
{
    return PerRun<FolderPaths>().isLasting;
}

const std::string& Folders::Content()
{
    return PerRun<FolderPaths>().content;
}

std::int64_t Folders::FreeBytes()
{
    std::error_code error;
    const fs::space_info space = fs::space(Persistent(), error);
    return error ? 0 : static_cast<std::int64_t>(space.available);
}

std::string Folders::WithoutHome(std::string text)
{
    const char* const home = std::getenv("HOME");
    const std::string path = home == nullptr ? "" : home;
    if (path.size() > 1) { // not "/"
        for (auto at = text.find(path); at != text.npos; at = text.find(path, at)) {
            text.replace(at, path.size(), "~");
        }
    }
    return text;
}

void Folders::Prepare()
{
    PerRun<FolderPaths>();
}

} // namespace engine
