#include "sdk/FileUtil.h"

#include "core/FileUtil.h"
#include "core/GameLog.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

namespace Talvo {

std::optional<std::vector<std::uint8_t>> FileUtil::ReadFile(const std::string& path)
{
    return TalvoFramework::FileUtil::ReadFile(path);
}

engine::Task<std::optional<std::vector<std::uint8_t>>> FileUtil::ReadFileAsync(std::string path)
{
    return TalvoFramework::FileUtil::ReadFileAsync(std::move(path));
}

engine::Task<> FileUtil::WriteFileAsync(std::string path, std::string content)
{
    const engine::FileWrite writing = engine::Files::WriteLater(path, std::move(content));
    try {
        co_await writing;
    } catch (...) {
        vistoro::GameLog::LogError("FileUtil", engine::DescribeFailure(std::current_exception()));
    }
}

} // namespace Talvo
