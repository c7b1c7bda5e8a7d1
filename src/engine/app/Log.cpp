#include "engine/app/Log.h"

#include "engine/types/Failure.h"

#include <algorithm>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <map>
#include <memory>
#include <mutex>
#include <vector>

#include <execinfo.h>

namespace engine {

namespace {

struct Listener {
    std::function<void(const LogLine&)> hear;
    int calls = 0; // that run just now
};

struct Listeners {
    std::mutex mutex;
    std::condition_variable ended; // a call
    std::map<int, std::shared_ptr<Listener>> byNumber;
    int lastNumber = 0;
    bool isPrinting = true;
};

/// Lines may come from any thread at any time, also between two programs of a test run.
Listeners& All()
{
    static Listeners listeners;
    return listeners;
}

/// The listeners that this thread is inside of. None of them gets a line that is
/// written meanwhile, or two listeners that write could answer each other forever.
thread_local std::vector<const Listener*> running;

const char* Prefix(LogKind kind)
{
    switch (kind) {
    case LogKind::Log:
        return "";
    case LogKind::Warning:
        return "warning: ";
    case LogKind::Error:
        return "error: ";
    case LogKind::Assert:
        return "assert: ";
    case LogKind::Exception:
        return "exception: ";
    }
    return "";
}

} // namespace

void Log::Exception(const std::exception_ptr& failure)
{
    Write({ LogKind::Exception, DescribeFailure(failure), {} });
}

std::string Log::CurrentStack()
{
    void* frames[64];
    const int count = backtrace(frames, 64);
    char** names = backtrace_symbols(frames, count);
    std::string stack;
    for (int i = 1; names != nullptr && i < count; ++i) {
        stack.append(names[i]).append("\n");
    }
    std::free(names);
    return stack;
}

void Log::Write(LogLine line)
{
    if (line.stack.empty() && line.kind != LogKind::Log && line.kind != LogKind::Warning) {
        line.stack = CurrentStack();
    }
    std::map<int, std::shared_ptr<Listener>> listeners;
    {
        const std::lock_guard lock(All().mutex);
        if (All().isPrinting) {
            std::fprintf(line.kind == LogKind::Log ? stdout : stderr, "%s%s\n", Prefix(line.kind), line.text.c_str());
        }
        listeners = All().byNumber;
    }
    for (const auto& [number, listener] : listeners) {
        if (std::find(running.begin(), running.end(), listener.get()) != running.end()) {
            continue;
        }
        {
            const std::lock_guard lock(All().mutex);
            if (!All().byNumber.contains(number)) {
                continue; // removed since
            }
            ++listener->calls;
        }
        running.push_back(listener.get());
        try {
            listener->hear(line);
        } catch (...) {
            std::fprintf(stderr, "a log listener failed: %s\n", DescribeFailure(std::current_exception()).c_str());
        }
        running.pop_back();
        const std::lock_guard lock(All().mutex);
        --listener->calls;
        All().ended.notify_all();
    }
}

void Log::SetPrinting(bool value)
{
    const std::lock_guard lock(All().mutex);
    All().isPrinting = value;
}

int Log::AddListener(std::function<void(const LogLine&)> listener)
{
    const std::lock_guard lock(All().mutex);
    All().byNumber[++All().lastNumber] = std::make_shared<Listener>(Listener { std::move(listener) });
    return All().lastNumber;
}

void Log::RemoveListener(int number)
{
    std::unique_lock lock(All().mutex);
    const auto removed = All().byNumber.extract(number);
    if (removed) { // what it looks at may go next; one that removes itself is still running
        const Listener& listener = *removed.mapped();
        const auto own = std::count(running.begin(), running.end(), &listener);
        All().ended.wait(lock, [&] { return listener.calls == own; });
    }
}

} // namespace engine
