#pragma once

#include <exception>
#include <functional>
#include <string>

namespace engine {

enum class LogKind { Log, Warning, Error, Assert, Exception };

struct LogLine {
    LogKind kind = LogKind::Log;
    std::string text;
    std::string stack; ///< of the one who wrote it; errors and worse carry it
};

/// The program's log, shown on the terminal. Any thread. Texts stay as they are,
/// colour tags included.
class Log {
public:
    static void Info(std::string text) { Write({ LogKind::Log, std::move(text), {} }); }
    static void Warning(std::string text) { Write({ LogKind::Warning, std::move(text), {} }); }
    static void Error(std::string text) { Write({ LogKind::Error, std::move(text), {} }); }
    static void Exception(const std::exception_ptr& failure);
    static void Write(LogLine line);
    /// The calls that led here, one a line.
    static std::string CurrentStack();
    /// Whether lines also go to the terminal; tools print them their own way.
    static void SetPrinting(bool value);

    /// The listener gets every later line on the thread that wrote it; lines it
    /// writes itself do not come back to it. Gives the number for `RemoveListener`.
    static int AddListener(std::function<void(const LogLine&)> listener);
    /// Waits until it has ended on other threads, so hold no lock that the listener takes.
    static void RemoveListener(int number);
};

} // namespace engine
