#include "core/FileUtil.h"

#include "core/GameLog.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"
#include "sdk/FileUtil.h"

#include <filesystem>

namespace TalvoFramework {

using engine::Files;
using vistoro::GameLog;

void FileUtil::DeleteDir(const std::string& folder)
{
    Files::DeleteFolder(folder);
}

void FileUtil::CreateDir(const std::string& folder, bool clean)
{
    if (clean) {
        DeleteDir(folder);
    }
    try {
        Files::CreateFolder(folder);
    } catch (const engine::Failure& failure) {
        engine::Log::Error(failure.what());
    }
}

void FileUtil::CopyDir(const std::string& source, const std::string& destination)
{
    if (!Files::FolderExists(source)) {
        return;
    }
    CreateDir(destination);
    for (const std::string& file : Files::ListFiles(source, false)) {
        const std::string name = std::filesystem::path(file).filename();
        if (!name.starts_with('.') && !name.starts_with('~')) {
            Files::Copy(file, destination + "/" + name);
        }
    }
    for (const std::string& folder : Files::ListFolders(source, false)) {
        CopyDir(folder, destination + "/" + std::filesystem::path(folder).filename().string());
    }
}

bool FileUtil::Exists(const std::string& path)
{
    return Files::Exists(path);
}

void FileUtil::DeleteFile(const std::string& path)
{
    Files::Delete(path);
}

std::optional<std::vector<std::uint8_t>> FileUtil::ReadFile(const std::string& path)
{
    return Talvo::FileUtil::ReadFile(path);
}

engine::Task<std::optional<std::vector<std::uint8_t>>> FileUtil::ReadFileAsync(std::string path)
{
    return Talvo::FileUtil::ReadFileAsync(std::move(path));
}

void FileUtil::WriteFile(const std::string& path, std::span<const std::uint8_t> bytes)
{
    try {
        Files::Write(path, bytes);
    } catch (...) {
        GameLog::LogError(std::current_exception());
    }
}

void FileUtil::WriteFile(const std::string& path, const std::string& text)
{
    WriteFile(path, std::span(reinterpret_cast<const std::uint8_t*>(text.data()), text.size()));
}

engine::Task<> FileUtil::WriteFileAsync(std::string path, std::string text)
{
    const engine::FileWrite writing = Files::WriteLater(path, std::move(text));
    try {
        co_await writing;
    } catch (...) {
        GameLog::LogError(std::current_exception());
    }
}

engine::Task<> FileUtil::WriteFileAsync(std::string path, std::vector<std::uint8_t> bytes)
{
    return WriteFileAsync(std::move(path), std::string(bytes.begin(), bytes.end()));
}

} // namespace TalvoFramework
