#pragma once

#include "engine/app/Log.h"

#include <mutex>
#include <string>
#include <string_view>
#include <vector>

namespace player {

/// All that the program writes while this exists, for `expect log` and for reports.
class KeptLog {
public:
    KeptLog();
    ~KeptLog();
    KeptLog(const KeptLog&) = delete;
    KeptLog& operator=(const KeptLog&) = delete;

    bool Contains(std::string_view text) const;
    std::string FirstError() const; ///< empty when there is none
    std::vector<std::string> Last(std::size_t count) const;

private:
    mutable std::mutex mutex; // any thread may write
    std::vector<engine::LogLine> lines;
    int listener = 0;
};

} // namespace player
