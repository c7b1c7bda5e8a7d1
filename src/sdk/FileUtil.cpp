#include "sdk/FileUtil.h"

#include "engine/app/Log.h"
#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

namespace Talvo {

using engine::Files;

std::optional<std::vector<std::uint8_t>> FileUtil::ReadFile(const std::string& path)
{
    return Files::Exists(path) ? std::optional(Files::ReadBytes(path)) : std::nullopt;
}

engine::Task<std::optional<std::vector<std::uint8_t>>> FileUtil::ReadFileAsync(std::string path)
{
    if (!Files::Exists(path)) {
        co_return std::nullopt;
    }
    engine::Task<std::vector<std::uint8_t>> reading = Files::ReadBytesLater(path);
    co_return co_await reading;
}

engine::Task<> FileUtil::WriteFileAsync(std::string path, std::string content)
{
    const engine::FileWrite writing = Files::WriteLater(path, std::move(content));
    try {
        co_await writing;
    } catch (...) {
        engine::Log::Error("[FileUtil] " + engine::DescribeFailure(std::current_exception()));
    }
}

} // namespace Talvo
