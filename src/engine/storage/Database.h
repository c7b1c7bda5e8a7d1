#pragma once

#include "engine/types/Failure.h"

#include <cstdint>
#include <functional>
#include <initializer_list>
#include <memory>
#include <string>
#include <variant>
#include <vector>

struct sqlite3;

namespace engine {

/// A file of tables, for its owner alone and one program at a time. Its write-ahead log
/// takes each change without waiting for the disk: a crash of the program loses nothing,
/// a power cut at most the last moments.
class Database {
public:
    /// What a column holds. A missing value reads as NaN, and NaN is stored as missing.
    using Value = std::variant<std::int64_t, double, std::string>;

    /// Raised by every operation that the file refuses.
    struct Failed : FileFailure {
        Failed(const std::string& message, int code) : FileFailure(message), code(code) { }
        bool IsDamage() const; ///< the content is at fault, not the disk or another program
        int code;
    };

    /// Opens the file, or makes it. The folder must be there. Only to read also works on a
    /// disk that takes no changes, and makes nothing.
    explicit Database(const std::string& path, bool isOnlyRead = false);

    /// Runs one statement with a value for each "?" in it; `visit` sees each row.
    void Run(const char* statement, std::initializer_list<const Value*> values = {},
        const std::function<void(const std::vector<Value>& row)>& visit = {});

private:
    void Open(const std::string& path, int flags);
    void Check(int result);

    std::unique_ptr<sqlite3, int (*)(sqlite3*)> connection;
};

} // namespace engine
