#pragma once

#include "engine/async/Task.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace Talvo {

/// Whole files for the SDK's needs, by full path. A missing file reads as none.
class FileUtil {
public:
    static std::optional<std::vector<std::uint8_t>> ReadFile(const std::string& path);
    static engine::Task<std::optional<std::vector<std::uint8_t>>> ReadFileAsync(std::string path);
    /// A failure is logged, and the task ends like any other.
    static engine::Task<> WriteFileAsync(std::string path, std::string content);
    static engine::Task<> WriteFileAsync(std::string path, const std::vector<std::uint8_t>& content)
    {
        return WriteFileAsync(std::move(path), std::string(content.begin(), content.end()));
    }
};

} // namespace Talvo
