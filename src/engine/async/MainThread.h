#pragma once

#include <functional>

namespace engine {

/// The way back from other threads.
class MainThread {
public:
    /// Any thread. Runs in step 2 of a later frame, in the order of the calls; a
    /// call made by a queued call runs a frame later still.
    static void Post(std::function<void()> call);
    /// Any thread. At once when this is the main thread, else like `Post`.
    static void Run(std::function<void()> call);
    static bool IsCurrent();

    static void RunPosted(); ///< step 2 of a frame
    static void Begin(); ///< this thread is the main one; older calls are forgotten
};

/// Exists while somebody outside, a server say, is to answer.
class OutsideWork {
public:
    OutsideWork();
    ~OutsideWork();
    OutsideWork(const OutsideWork&) = delete;
    OutsideWork& operator=(const OutsideWork&) = delete;

    /// Frames stepped by hand would rush past what other threads do, so whoever steps them calls
    /// this before each: it sleeps until all jobs of the thread pool are done, which makes the same
    /// things happen in the same frame on every machine, and at most this long for what is outside.
    static void WaitForEnd(double seconds);
};

/// Worker threads for file work, decoding and the like; at least eight jobs run
/// side by side. Failures are logged.
class ThreadPool {
public:
    static void Run(std::function<void()> work); ///< any thread
};

} // namespace engine
