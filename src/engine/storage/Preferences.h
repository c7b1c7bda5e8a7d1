#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

/// Small values by key that outlive the program: flags, counters, tokens. A set
/// value is safe when the call returns, even if the program crashes in the next
/// line. Reading costs no disk access, so it may happen every frame.
///
/// A key holds a whole number, a decimal number or a text. Reading it as another
/// kind gives the default, except that whole numbers also serve as decimals.
class Preferences {
public:
    static int GetInt(std::string_view key, int missing = 0);
    static std::int64_t GetInt64(std::string_view key, std::int64_t missing = 0);
    static double GetDouble(std::string_view key, double missing = 0);
    static bool GetBool(std::string_view key, bool missing = false);
    static std::string GetText(std::string_view key, std::string_view missing = {});
    static bool Has(std::string_view key);

    static void SetInt(std::string_view key, int value) { SetInt64(key, value); }
    static void SetInt64(std::string_view key, std::int64_t value);
    static void SetDouble(std::string_view key, double value);
    static void SetBool(std::string_view key, bool value) { SetInt64(key, value ? 1 : 0); }
    static void SetText(std::string_view key, std::string_view value);

    static void Delete(std::string_view key);
    static void DeleteAll();

    /// As long as one is alive, changes wait for the disk. It then gets all of them at once, or none.
    class Together {
    public:
        Together();
        ~Together();
        Together(const Together&) = delete;
        Together& operator=(const Together&) = delete;
    };

    /// Every change is saved already; this is for code that wants to say so.
    static void Save() { }
};

} // namespace engine
