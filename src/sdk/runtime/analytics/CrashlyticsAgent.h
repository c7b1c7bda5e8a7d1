#pragma once

#include <exception>
#include <string>

namespace Talvo {

/// Sends the program's own complaints along with crash reports: whoever reads a report sees what went wrong
/// before. Failures that nobody caught become reports of their own.
class CrashlyticsAgent {
public:
    /// From here on the cloud backend hears of errors in the log, and of a crash at the next start. It keeps them
    /// until it can send them: nobody has to wait for its answer. Only the first call counts.
    static void Init();

    // Any thread.
    static void Log(const std::string& line);
    static void LogException(const std::string& text);
    static void LogException(const std::exception_ptr& exception);
    static void SetCustomKey(const std::string& key, const std::string& value);
    static void SetUserId(const std::string& id);
};

} // namespace Talvo
