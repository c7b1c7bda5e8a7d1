/*
 * Turns each name into a path in the persistent folder and checks, writes, reads or deletes the
 * file there. Saving starts a task that the caller doesn't wait for, so a failed write ends up in
 * the log instead of at the caller.
 */
#include "core/StorageTool.h"

#include "core/GameLog.h"
#include "engine/async/Routine.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"

namespace vistoro {

namespace {

std::string PathOf(const std::string& name)
{
    return engine::Folders::Persistent() + "/" + name + "_RELEASE.data";
}

engine::Task<> ReportFailedSave(engine::FileWrite writing)
{
    try {
        // The write's failure surfaces at this await, which therefore has to stand inside the try.
        co_await writing;
    } catch (...) {
        GameLog::LogError("【保存文件到本地失败】", engine::DescribeFailure(std::current_exception()));
    }
}

} // namespace

bool StorageTool::FileExtsts(const std::string& name)
{
    return engine::Files::Exists(PathOf(name));
}

void StorageTool::SaveFileToLocal(const std::string& name, const std::string& text)
{
    engine::Start(ReportFailedSave(engine::Files::WriteLater(PathOf(name), text)));
}

std::optional<std::string> StorageTool::LoadFileFromLocal(const std::string& name)
{
    if (!FileExtsts(name)) {
        // LoadClassFromLocal turns this empty answer into false and leaves its object alone.
        return {};
    }
    GameLog::Log("【StorageTool】" + PathOf(name));
    return engine::Files::ReadText(PathOf(name));
}

void StorageTool::DeleteLocal(const std::string& name)
{
    engine::Files::Delete(PathOf(name));
}

void StorageTool::ReportUnreadable(const std::exception_ptr& failure)
{
    GameLog::LogError("【本地读取数据异常】:", engine::DescribeFailure(failure));
}

} // namespace vistoro
