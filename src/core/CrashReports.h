#pragma once

#include <exception>
#include <functional>
#include <string>

namespace vistoro {

/// Tells the crash reports of failures that the game has survived, from the first frame on.
/// Features use `FirebaseUtil`, which also writes to the game log and adds what was going on.
class CrashReports {
public:
    /// For those who call on behalf of others: a failure is reported and ends here. False then.
    static bool Guard(const std::function<void()>& call);
    /// To the console too. Main thread.
    static void Report(const std::exception_ptr& failure);
    /// A line that goes with the next report. Any thread.
    static void AddLine(std::string line);
};

} // namespace vistoro
