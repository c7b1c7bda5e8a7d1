#pragma once

#include <exception>
#include <string_view>

namespace vistoro {

/// The game's side of the cloud backend: crash reports, remote values, the player's
/// cloud documents. What is reported before the backend is ready waits for it.
class FirebaseUtil {
public:
    /// Writes the failure, and a line about it, to the game log and to the crash reports.
    static void LogException(const std::exception_ptr& failure, std::string_view log = {});
    /// For those who catch on behalf of others: to the console and the crash reports, without waiting.
    static void ReportAtOnce(const std::exception_ptr& failure);
    static void LogMessage(std::string_view message, bool isError = false);
    /// A fact that goes with every later crash report, such as the running level.
    static void SetCustomData(std::string_view key, std::string_view value);
};

} // namespace vistoro
