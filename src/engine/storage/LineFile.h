#pragma once

#include <mutex>
#include <string>
#include <string_view>

namespace engine {

/// A text file that grows line by line, for logs and journals. A written line
/// outlives a crash of the program. Any thread.
class LineFile {
public:
    /// Goes on at the end of an older file. One that has grown beyond `sizeLimit` bytes
    /// begins anew. `FileFailure` when it can't be opened.
    explicit LineFile(const std::string& path, std::size_t sizeLimit = 4 << 20);
    ~LineFile();
    LineFile(const LineFile&) = delete;
    LineFile& operator=(const LineFile&) = delete;

    /// Nobody waits for a log: a full disk only loses lines.
    void Write(std::string_view line);
    std::size_t Size(); ///< bytes

private:
    std::mutex mutex;
    int file = -1;
    std::size_t size = 0;
    const std::size_t sizeLimit;
};

} // namespace engine
