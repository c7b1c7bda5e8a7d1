#include "engine/storage/Database.h"

#include <sqlite3.h>

#include <filesystem>
#include <limits>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

int Bind(sqlite3_stmt* statement, int place, const Database::Value& value)
{
    if (const auto* whole = std::get_if<std::int64_t>(&value)) {
        return sqlite3_bind_int64(statement, place, *whole);
    }
    if (const auto* number = std::get_if<double>(&value)) {
        return sqlite3_bind_double(statement, place, *number); // NaN becomes NULL
    }
    const std::string& text = std::get<std::string>(value);
    return sqlite3_bind_text(statement, place, text.data(), static_cast<int>(text.size()), SQLITE_TRANSIENT);
}

Database::Value ValueAt(sqlite3_stmt* row, int column)
{
    switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
        return std::int64_t { sqlite3_column_int64(row, column) };
    case SQLITE_FLOAT:
        return sqlite3_column_double(row, column);
    case SQLITE_NULL:
        return std::numeric_limits<double>::quiet_NaN();
    default:
        const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
        return text == nullptr ? std::string() : std::string(text, sqlite3_column_bytes(row, column));
    }
}

/// The path as the library's own kind of address.
std::string AddressOf(const std::string& path)
{
    std::string address = "file:";
    for (const char letter : path) {
        switch (letter) {
        case '%':
            address += "%25";
            break;
        case '?':
            address += "%3f";
            break;
        case '#':
            address += "%23";
            break;
        default:
            address += letter;
        }
    }
    return address;
}

} // namespace

bool Database::Failed::IsDamage() const
{
    return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR;
}

Database::Database(const std::string& path, bool isOnlyRead) : connection(nullptr, &sqlite3_close)
{
    if (isOnlyRead) {
        Open(AddressOf(path) + "?immutable=1", SQLITE_OPEN_READONLY | SQLITE_OPEN_URI);
        return;
    }
    // Made here, so that it belongs to its owner alone from the first moment on. A folder in its place
    // keeps its rights: with a file's, only the superuser could clear it away.
    if (std::error_code error; !std::filesystem::is_directory(path, error)) {
        chmod(path.c_str(), 0600);
    }
    if (const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); file >= 0) {
        close(file);
    }
    Open(path, SQLITE_OPEN_READWRITE);
    sqlite3_busy_timeout(connection.get(), 2000);
    Run("PRAGMA locking_mode = EXCLUSIVE"); // else not even reading works on a full disk
    Run("PRAGMA journal_mode = WAL");
    Run("PRAGMA synchronous = NORMAL");
}

void Database::Open(const std::string& path, int flags)
{
    sqlite3* opened = nullptr;
    const int result = sqlite3_open_v2(path.c_str(), &opened, flags, nullptr);
    connection.reset(opened);
    Check(result);
}

void Database::Run(const char* statement, std::initializer_list<const Value*> values,
    const std::function<void(const std::vector<Value>& row)>& visit)
{
    sqlite3_stmt* made = nullptr;
    Check(sqlite3_prepare_v2(connection.get(), statement, -1, &made, nullptr));
    const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> prepared(made, &sqlite3_finalize);
    int place = 0;
    for (const Value* value : values) {
        Check(Bind(made, ++place, *value));
    }
    int result = sqlite3_step(made);
    for (; result == SQLITE_ROW; result = sqlite3_step(made)) {
        if (visit) {
            std::vector<Value> row;
            for (int column = 0; column < sqlite3_column_count(made); ++column) {
                row.push_back(ValueAt(made, column));
            }
            visit(row);
        }
    }
    Check(result);
}

void Database::Check(int result)
{
    if (result != SQLITE_OK && result != SQLITE_DONE) {
        throw Failed(sqlite3_errmsg(connection.get()), result & 0xff);
    }
}

} // namespace engine
