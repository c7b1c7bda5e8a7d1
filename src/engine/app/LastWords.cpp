#include "engine/app/LastWords.h"

#include "engine/storage/Files.h"
#include "engine/types/Failure.h"

#include <array>
#include <cstring>
#include <exception>
#include <memory>

#include <csignal>
#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

namespace engine {

namespace {

constexpr std::array Signals { SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT };

// Plain memory that is there already: the heap may be what broke.
std::array<char, 4096> notePath;
std::array<struct sigaction, Signals.size()> earlierActions;
std::terminate_handler earlierTerminate = nullptr;

void Write(int file, const char* text)
{
    [[maybe_unused]] const ssize_t written = write(file, text, std::strlen(text));
}

int OpenNote()
{
    return open(notePath.data(), O_WRONLY | O_CREAT | O_APPEND | O_CLOEXEC, 0600);
}

const char* NameOf(int signal)
{
    return signal == SIGSEGV ? "Segmentation fault\n"
        : signal == SIGBUS   ? "Bus error\n"
        : signal == SIGFPE   ? "Arithmetic error\n"
        : signal == SIGILL   ? "Illegal instruction\n"
                             : "Aborted\n";
}

/// Where a thread's signals run.
class SignalStack {
public:
    SignalStack()
    {
        stack_t known {};
        sigaltstack(nullptr, &known);
        if ((known.ss_flags & SS_DISABLE) == 0) { // a sanitizer brings its own
            return;
        }
        memory = std::make_unique<char[]>(Size);
        stack_t mine {};
        mine.ss_sp = memory.get();
        mine.ss_size = Size;
        sigaltstack(&mine, nullptr);
    }
    ~SignalStack()
    {
        if (memory != nullptr) {
            stack_t none {};
            none.ss_flags = SS_DISABLE;
            sigaltstack(&none, nullptr);
        }
    }

private:
    static constexpr std::size_t Size = 64 << 10; // bytes
    std::unique_ptr<char[]> memory;
};

/// Only what the system allows inside a signal.
void OnSignal(int signal)
{
    for (std::size_t i = 0; i < Signals.size(); ++i) {
        sigaction(Signals[i], &earlierActions[i], nullptr);
    }
    if (const int file = OpenNote(); file >= 0) {
        std::array<void*, 64> calls;
        Write(file, NameOf(signal));
        backtrace_symbols_fd(calls.data(), backtrace(calls.data(), calls.size()), file);
        close(file);
    }
    raise(signal); // comes once we return
}

/// An exception that nobody caught. The signal of the abort adds the calls.
void OnTerminate()
{
    if (const std::exception_ptr failure = std::current_exception()) {
        if (const int file = OpenNote(); file >= 0) {
            Write(file, (DescribeFailure(failure) + "\n").c_str());
            close(file);
        }
    }
    earlierTerminate();
}

} // namespace

void LastWords::MakeRoom()
{
    thread_local const SignalStack stack;
}

void LastWords::Watch(const std::string& path)
{
    MakeRoom();
    if (path.size() >= notePath.size()) {
        return;
    }
    const bool isWatching = notePath[0] != '\0';
    std::strcpy(notePath.data(), path.c_str());
    if (isWatching) {
        return;
    }
    void* call = nullptr;
    backtrace(&call, 1); // the first time loads a library, which is too late in a crash
    for (std::size_t i = 0; i < Signals.size(); ++i) {
        struct sigaction action { };
        action.sa_handler = OnSignal;
        action.sa_flags = SA_ONSTACK;
        sigaction(Signals[i], &action, &earlierActions[i]);
    }
    earlierTerminate = std::set_terminate(OnTerminate);
}

std::string LastWords::Take(const std::string& path)
{
    try {
        std::string words = Files::Exists(path) ? Files::ReadText(path) : "";
        Files::Delete(path);
        return words;
    } catch (const FileFailure&) {
        return {};
    }
}

} // namespace engine
