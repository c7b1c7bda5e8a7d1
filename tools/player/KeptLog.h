#pragma once

#include "engine/app/Log.h"

#include <filesystem>
#include <fstream>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace player {

/// All that the program writes while this exists, for `expect log` and for reports. It goes to a
/// file at once, so that a crash leaves its last words there.
class KeptLog {
public:
    explicit KeptLog(const std::filesystem::path& file); ///< written on from its end
    ~KeptLog();
    KeptLog(const KeptLog&) = delete;
    KeptLog& operator=(const KeptLog&) = delete;

    bool Contains(std::string_view text) const;
    std::string FirstError() const; ///< empty when there is none
    std::vector<std::string> Last(std::size_t count) const;

private:
    mutable std::mutex mutex; // any thread may write
    std::vector<engine::LogLine> lines;
    std::ofstream file;
    int listener = 0;
};

} // namespace player
