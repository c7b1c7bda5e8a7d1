#include "core/FileTools.h"

#include "core/CrashReports.h"
#include "engine/app/Log.h"
#include "engine/async/MainThread.h"
#include "engine/async/Routine.h"
#include "engine/async/Task.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"
#include "sdk/outside/CloudBackend.h"

#include <filesystem>

namespace vistoro {

using engine::Files;
using engine::Log;

namespace {

void ReportFailedWrite(const std::exception_ptr& failure)
{
    const std::string text = engine::DescribeFailure(failure);
    CrashReports::AddLine(text);
    engine::MainThread::Run([] { Talvo::CloudBackend::Current().RecordException("WriteTextFile fail"); });
    Log::Error(text);
}

engine::Task<> ReportIfItFails(engine::FileWrite writing)
{
    try {
        co_await writing;
    } catch (...) {
        ReportFailedWrite(std::current_exception());
    }
}

} // namespace

bool FileTools::WriteTextFile(const std::string& path, const std::string& text)
{
    try {
        Files::Write(path, text);
        return true;
    } catch (...) {
        ReportFailedWrite(std::current_exception());
        return false;
    }
}

void FileTools::WriteTextFileLater(const std::string& path, std::string text)
{
    engine::Start(ReportIfItFails(Files::WriteLater(path, std::move(text))));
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
