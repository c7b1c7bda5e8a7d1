#include "engine/storage/Preferences.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/storage/Folders.h"
#include "engine/types/Failure.h"

#include <sqlite3.h>

#include <filesystem>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <variant>

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace engine {

namespace {

using Value = std::variant<std::int64_t, double, std::string>;

/// The file. Its write-ahead log takes each change without waiting for the disk:
/// a crash of the program loses nothing, a power cut at most the last moments.
class Database {
public:
    explicit Database(const std::string& path)
    {
        // Made here, so that it belongs to its owner alone from the first moment on.
        if (const int file = open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600); file >= 0) {
            fchmod(file, 0600);
            close(file);
        }
        sqlite3* opened = nullptr;
        const int result = sqlite3_open_v2(path.c_str(), &opened, SQLITE_OPEN_READWRITE, nullptr);
        connection.reset(opened);
        Check(result);
        sqlite3_busy_timeout(opened, 2000);
        Run("PRAGMA journal_mode = WAL");
        Run("PRAGMA synchronous = NORMAL");
        Run("CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
    }

    /// Runs one statement; `visit` sees each row.
    void Run(const char* text, std::initializer_list<const Value*> values = {},
        const std::function<void(sqlite3_stmt*)>& visit = {})
    {
        sqlite3_stmt* made = nullptr;
        Check(sqlite3_prepare_v2(connection.get(), text, -1, &made, nullptr));
        const std::unique_ptr<sqlite3_stmt, decltype(&sqlite3_finalize)> statement(made, &sqlite3_finalize);
        int place = 0;
        for (const Value* value : values) {
            Check(Bind(made, ++place, *value));
        }
        int result = sqlite3_step(made);
        for (; result == SQLITE_ROW; result = sqlite3_step(made)) {
            if (visit) {
                visit(made);
            }
        }
        Check(result);
    }

    struct Failed : FileFailure {
        Failed(const std::string& message, int code) : FileFailure(message), code(code) { }
        /// The content is at fault, not the disk or another program.
        bool IsDamage() const { return code == SQLITE_CORRUPT || code == SQLITE_NOTADB || code == SQLITE_ERROR; }
        int code;
    };

private:
    void Check(int result)
    {
        if (result != SQLITE_OK && result != SQLITE_DONE) {
            throw Failed(sqlite3_errmsg(connection.get()), result & 0xff);
        }
    }
    static int Bind(sqlite3_stmt* statement, int place, const Value& value)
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

    std::unique_ptr<sqlite3, decltype(&sqlite3_close)> connection { nullptr, &sqlite3_close };
};

std::string TextAt(sqlite3_stmt* row, int column)
{
    const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(row, column));
    return text == nullptr ? std::string() : std::string(text, sqlite3_column_bytes(row, column));
}

Value ValueAt(sqlite3_stmt* row, int column)
{
    switch (sqlite3_column_type(row, column)) {
    case SQLITE_INTEGER:
        return std::int64_t { sqlite3_column_int64(row, column) };
    case SQLITE_FLOAT:
        return sqlite3_column_double(row, column);
    case SQLITE_NULL:
        return std::numeric_limits<double>::quiet_NaN();
    default:
        return TextAt(row, column);
    }
}

class Store {
public:
    Store() : path(Folders::Persistent() + "/Preferences.db")
    {
        try {
            Load();
        } catch (const Database::Failed& failure) {
            database.reset();
            if (failure.IsDamage()) {
                SetAside(failure.what());
            } else {
                Log::Error("The preferences can't be opened and will not be kept: " + std::string(failure.what()));
            }
        }
    }

    template <class T> const T* Find(std::string_view key) const
    {
        const auto found = values.find(key);
        return found == values.end() ? nullptr : std::get_if<T>(&found->second);
    }
    bool Has(std::string_view key) const { return values.contains(key); }

    void Set(std::string_view key, Value value)
    {
        const Value name = std::string(key);
        Change("INSERT OR REPLACE INTO preferences VALUES (?, ?)", { &name, &value });
        values.insert_or_assign(std::string(key), std::move(value));
    }
    void Delete(std::string_view key)
    {
        const auto found = values.find(key);
        if (found != values.end()) {
            const Value name = std::string(key);
            Change("DELETE FROM preferences WHERE key = ?", { &name });
            values.erase(found);
        }
    }
    void DeleteAll()
    {
        Change("DELETE FROM preferences", {});
        values.clear();
    }

private:
    void Load()
    {
        values.clear();
        database = std::make_unique<Database>(path);
        database->Run("SELECT key, value FROM preferences", {},
            [this](sqlite3_stmt* row) { values.insert_or_assign(TextAt(row, 0), ValueAt(row, 1)); });
    }

    /// Keeps the damaged file for whoever wants to look at it, and starts anew.
    void SetAside(const std::string& reason)
    {
        const std::string aside = path + ".damaged";
        std::error_code error;
        std::filesystem::rename(path, aside, error);
        for (const char* part : { "-wal", "-shm" }) {
            std::filesystem::remove(path + part, error);
        }
        Log::Error("The preferences were damaged (" + reason + ") and start anew; the old file is '" + aside + "'");
        try {
            Load();
        } catch (const Database::Failed& failure) {
            database.reset();
            Log::Error("The preferences will not be kept: " + std::string(failure.what()));
        }
    }

    void Change(const char* statement, std::initializer_list<const Value*> parts)
    {
        if (database == nullptr) {
            return;
        }
        try {
            database->Run(statement, parts);
        } catch (const Database::Failed& failure) {
            Log::Error("A preference was not saved: " + std::string(failure.what()));
        }
    }

    std::string path;
    std::unique_ptr<Database> database; // null: the values last as long as the program
    std::map<std::string, Value, std::less<>> values;
};

Store& Stored()
{
    return PerRun<Store>();
}

} // namespace

int Preferences::GetInt(std::string_view key, int missing)
{
    const std::int64_t value = GetInt64(key, missing);
    return value == static_cast<int>(value) ? static_cast<int>(value) : missing;
}

std::int64_t Preferences::GetInt64(std::string_view key, std::int64_t missing)
{
    const auto* whole = Stored().Find<std::int64_t>(key);
    return whole == nullptr ? missing : *whole;
}

double Preferences::GetDouble(std::string_view key, double missing)
{
    if (const auto* number = Stored().Find<double>(key)) {
        return *number;
    }
    const auto* whole = Stored().Find<std::int64_t>(key);
    return whole == nullptr ? missing : static_cast<double>(*whole);
}

bool Preferences::GetBool(std::string_view key, bool missing)
{
    return GetInt64(key, missing ? 1 : 0) != 0;
}

std::string Preferences::GetText(std::string_view key, std::string_view missing)
{
    const auto* text = Stored().Find<std::string>(key);
    return text == nullptr ? std::string(missing) : *text;
}

bool Preferences::Has(std::string_view key)
{
    return Stored().Has(key);
}

void Preferences::SetInt64(std::string_view key, std::int64_t value)
{
    Stored().Set(key, value);
}
void Preferences::SetDouble(std::string_view key, double value)
{
    Stored().Set(key, value);
}
void Preferences::SetText(std::string_view key, std::string_view value)
{
    Stored().Set(key, std::string(value));
}

void Preferences::Delete(std::string_view key)
{
    Stored().Delete(key);
}
void Preferences::DeleteAll()
{
    Stored().DeleteAll();
}

} // namespace engine
