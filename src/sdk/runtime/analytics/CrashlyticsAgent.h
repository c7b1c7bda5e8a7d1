#pragma once

#include <string>

namespace Talvo {

/// Sends the program's own complaints along with crash reports: whoever reads a report sees what went wrong
/// before. Failures that nobody caught become reports of their own.
class CrashlyticsAgent {
public:
    /// From here on errors in the log are told to the cloud backend, which keeps them until it can send them.
    static void Init();

    // Any thread.
    static void Log(const std::string& line);
    static void LogException(const std::string& text);
    static void SetCustomKey(const std::string& key, const std::string& value);
    static void SetUserId(const std::string& id);
};

} // namespace Talvo
