#pragma once

#include "engine/json/Json.h"

#include <deque>
#include <memory>
#include <mutex>
#include <string>

namespace engine {
class LineFile;
}

namespace Talvo {

/// What a stand-in was told: the latest entries in memory, for tests, and all of
/// them as lines of JSON below "/Outside/" in the data folder, for people.
class Journal {
public:
    explicit Journal(const std::string& name);
    ~Journal();

    void Add(engine::Json entry); ///< any thread
    const std::deque<engine::Json>& Entries() const { return entries; }

private:
    std::mutex mutex;
    std::deque<engine::Json> entries;
    std::unique_ptr<engine::LineFile> file; // none when the disk refuses it
};

} // namespace Talvo
