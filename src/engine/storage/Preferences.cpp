#include "engine/storage/Preferences.h"

#include "engine/app/App.h"
#include "engine/app/Log.h"
#include "engine/storage/Database.h"
#include "engine/storage/Folders.h"

#include <filesystem>
#include <map>
#include <set>
#include <utility>

namespace engine {

namespace {

using Value = Database::Value;

class Store {
public:
    Store() : path(Folders::Persistent() + "/Preferences.db")
    {
        try {
            Load();
        } catch (const Database::Failed& failure) {
            database.reset();
            if (!Folders::IsLasting()) {
                return; // nothing can be written here, so perhaps there is no file
            }
            if (failure.IsDamage() || std::filesystem::is_directory(path)) {
                SetAside(failure.what());
            } else {
                Log::Error("The preferences can't be opened and will not be kept: " + std::string(failure.what()));
            }
        }
    }
    ~Store() { Save(); }
    Store(const Store&) = delete;
    Store& operator=(const Store&) = delete;

    void Hold() { ++held; }
    void Release()
    {
        --held;
        Save();
    }

    template <class T> const T* Find(std::string_view key) const
    {
        const auto found = values.find(key);
        return found == values.end() ? nullptr : std::get_if<T>(&found->second);
    }
    bool Has(std::string_view key) const { return values.contains(key); }

    void Set(std::string_view key, Value value)
    {
        values.insert_or_assign(std::string(key), std::move(value));
        unsaved.emplace(key);
        Save();
    }
    void Delete(std::string_view key)
    {
        if (const auto found = values.find(key); found != values.end()) {
            unsaved.insert(found->first);
            values.erase(found);
            Save();
        }
    }
    void DeleteAll()
    {
        for (const auto& [key, value] : std::exchange(values, {})) {
            unsaved.insert(key);
        }
        Save();
    }

private:
    void Load()
    {
        values.clear();
        database = std::make_unique<Database>(path, !Folders::IsLasting());
        if (Folders::IsLasting()) {
            database->Run("CREATE TABLE IF NOT EXISTS preferences (key TEXT PRIMARY KEY, value) WITHOUT ROWID");
        }
        database->Run("SELECT key, value FROM preferences", {}, [this](const std::vector<Value>& row) {
            if (const auto* key = std::get_if<std::string>(&row[0])) {
                values.insert_or_assign(*key, row[1]);
            }
        });
        if (!Folders::IsLasting()) {
            database.reset();
        }
    }

    /// Keeps the damaged file for whoever wants to look at it, and starts anew.
    void SetAside(const std::string& reason)
    {
        const std::string aside = path + ".damaged";
        std::error_code error;
        std::filesystem::remove_all(aside, error);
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

    /// What a full disk refuses is tried again with the next change, and when the program ends.
    void Save()
    {
        if (database == nullptr || held > 0 || unsaved.empty()) {
            return;
        }
        try {
            database->Run("BEGIN");
            for (const std::string& name : unsaved) {
                const Value key = name;
                if (const auto found = values.find(name); found != values.end()) {
                    database->Run("INSERT OR REPLACE INTO preferences VALUES (?, ?)", { &key, &found->second });
                } else {
                    database->Run("DELETE FROM preferences WHERE key = ?", { &key });
                }
            }
            database->Run("COMMIT");
            unsaved.clear();
            isRefused = false;
        } catch (const Database::Failed& failure) {
            try {
                database->Run("ROLLBACK");
            } catch (const Database::Failed&) { // the failure has rolled it back already
            }
            if (!std::exchange(isRefused, true)) {
                Log::Error("The preferences can't be saved: " + std::string(failure.what()));
            }
        }
    }

    std::string path;
    std::unique_ptr<Database> database; // null: the values last as long as the program
    std::map<std::string, Value, std::less<>> values;
    std::set<std::string> unsaved; // keys that the file doesn't hold as `values` does
    bool isRefused = false; // and the log knows
    int held = 0; // changes that belong together are on their way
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

Preferences::Together::Together()
{
    Stored().Hold();
}
Preferences::Together::~Together()
{
    Stored().Release();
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
