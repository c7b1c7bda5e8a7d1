#pragma once

#include <memory>
#include <string>
#include <vector>

namespace engine {
class LineFile;
}

namespace vistoro {

/// Failures from before the crash reports have started. They wait in a file, so that those of a
/// program that doesn't live to see that day go with the next one's.
class WaitingReports {
public:
    struct RecordException {
        std::string failure, log; ///< `log`: a line about it, or empty
    };

    WaitingReports();
    ~WaitingReports();

    void Add(RecordException record);
    std::vector<RecordException> TakeAll(); ///< the oldest first

private:
    std::vector<RecordException> records;
    std::unique_ptr<engine::LineFile> file; // none: nothing was added, or the disk refuses it
};

} // namespace vistoro
