#include "core/FileTools.h"

#include "core/CrashReports.h"
#include "core/YieldCommon.h"
#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "engine/types/Failure.h"
#include "sdk/outside/CloudBackend.h"

#include <filesystem>
#include <map>

namespace vistoro {

using engine::Files;
using engine::Log;

namespace {

/// Texts that aren't on the disk yet, by path.
struct Unwritten {
    struct File {
        std::string text, after;
        engine::FileWrite write;
        int number = 0;
    };
    std::map<std::string, File> files;
    int writes = 0;

    Unwritten() { engine::App::OnQuit(&WriteAgain); }

    /// The last chance for what couldn't be written so far, or is about to fail.
    static void WriteAgain()
    {
        for (const bool waits : { false, true }) { // first those that others wait for
            for (const auto& [path, file] : engine::PerRun<Unwritten>().files) {
                if (file.after.empty() != waits) {
                    Files::WriteLater(path, file.text, file.after);
                }
            }
        }
    }
};

/// A folder that somebody has put where a file belongs would keep the game from saving for good.
void SetFolderAside(const std::string& path)
{
    std::error_code error;
    if (std::filesystem::is_directory(path, error)) {
        std::filesystem::remove_all(path + ".bad", error);
        std::filesystem::rename(path, path + ".bad", error);
    }
}

engine::Task<> KeepWriting(std::string path, FileTools::Report report)
{
    auto& files = engine::PerRun<Unwritten>().files;
    bool isReported = false;
    for (auto file = files.find(path); file != files.end(); file = files.find(path)) {
        const int number = file->second.number;
        const engine::FileWrite write = file->second.write;
        std::exception_ptr failure;
        try {
            co_await write;
        } catch (...) {
            failure = std::current_exception();
        }
        if (failure && !engine::Folders::IsLasting()) {
            files.erase(path); // nothing can be written here: no more tries
            co_return;
        }
        if (failure) {
            if (!std::exchange(isReported, true)) {
                report(failure);
            }
            co_await YieldCommon::wait1S;
        }
        file = files.find(path);
        if (file == files.end() || file->second.number != number) {
            continue; // deleted, or a newer text is on its way
        }
        if (!failure) {
            files.erase(file);
            co_return;
        }
        file->second.write = Files::WriteLater(path, file->second.text, file->second.after);
    }
}

} // namespace

void FileTools::ReportFailedWrite(const std::exception_ptr& failure)
{
    const std::string text = engine::DescribeFailure(failure);
    CrashReports::AddLine(text);
    engine::MainThread::Run([] { Talvo::CloudBackend::Current().RecordException("WriteTextFile fail"); });
    Log::Error(text);
}

bool FileTools::WriteTextFile(const std::string& path, const std::string& text)
{
    try {
        SetFolderAside(path);
        Files::Write(path, text);
        return true;
    } catch (...) {
        ReportFailedWrite(std::current_exception());
        return false;
    }
}

void FileTools::WriteTextFileLater(const std::string& path, std::string text, Report report, const std::string& after)
{
    SetFolderAside(path);
    Unwritten& unwritten = engine::PerRun<Unwritten>();
    const auto [file, isNew] = unwritten.files.try_emplace(path);
    file->second.write = Files::WriteLater(path, text, after);
    file->second.text = std::move(text);
    file->second.after = after;
    file->second.number = ++unwritten.writes;
    if (isNew) {
        engine::Start(KeepWriting(path, report));
    }
}

bool FileTools::FinishWriting(const std::string& path)
{
    Files::FinishWriting(path);
    const auto& files = engine::PerRun<Unwritten>().files;
    const auto file = files.find(path);
    return file == files.end() || engine::App::Guard([&] { file->second.write.End(); });
}

bool FileTools::WriteBytesFile(const std::string& path, std::span<const std::uint8_t> bytes, bool needException)
{
    try {
        Files::Write(path, bytes);
        return true;
    } catch (...) {
        CrashReports::AddLine("Write byte fail: " + path);
        Log::Error(engine::DescribeFailure(std::current_exception()));
        if (needException) {
            throw;
        }
        return false;
    }
}

std::string FileTools::ReadTextFile(const std::string& path)
{
    return Files::ReadText(path);
}

engine::Task<std::string> FileTools::ReadTextFileAsync(std::string path)
{
    return Files::ReadTextLater(std::move(path));
}

std::vector<std::uint8_t> FileTools::ReadBytesFile(const std::string& path)
{
    return Files::ReadBytes(path);
}

void FileTools::DeleteFile(const std::string& path)
{
    engine::PerRun<Unwritten>().files.erase(path);
    try {
        if (!Files::Delete(path)) {
            const std::string line = "Delete file fail is not exists : " + path;
            CrashReports::AddLine(line);
            Log::Error(line);
        }
    } catch (...) {
        const std::string failure = engine::DescribeFailure(std::current_exception());
        CrashReports::AddLine("Delete file fail : " + failure);
        Log::Error(failure);
    }
}

std::optional<std::vector<std::string>> FileTools::GetAllFile(const std::string& folder)
{
    if (!Files::FolderExists(folder)) {
        Log::Error("不存在的文件夹：" + folder);
        return {};
    }
    return Files::ListFiles(folder);
}

std::vector<std::string> FileTools::GetAllDirectory(const std::string& folder)
{
    return Files::ListFolders(folder);
}

std::vector<std::string> FileTools::GetChildDirectory(const std::string& folder)
{
    return Files::ListFolders(folder, false);
}

void FileTools::CopyFolder(const std::string& source, const std::string& destination)
{
    const std::string parent = std::filesystem::path(source).parent_path();
    for (const std::string& file : GetAllFile(source).value_or(std::vector<std::string>())) {
        const std::string target = destination + file.substr(parent.size());
        Log::Info(parent);
        Log::Info(target);
        WriteBytesFile(target, ReadBytesFile(file));
    }
}

} // namespace vistoro
