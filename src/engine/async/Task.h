#pragma once

#include "engine/async/Waits.h"

#include <coroutine>
#include <exception>
#include <optional>
#include <utility>

namespace engine {

struct Run;

namespace detail {

template <class T> struct TaskSuspend {
    Task<T> task;
    bool await_ready() const { return false; }
    template <class P> void await_suspend(std::coroutine_handle<P> waiting)
    {
        task.Handle().promise().run = waiting.promise().run;
        task.Handle().promise().waiting = waiting;
        ContinueWith(*waiting.promise().run, task.Handle());
    }
    T await_resume() { return task.Handle().promise().Take(); }
};

/// What all tasks of one run share, whatever they return. A run is a chain of
/// tasks waiting for each other; only its last link ever waits for the frame loop.
struct PromiseBase {
    Run* run = nullptr;
    std::coroutine_handle<> waiting; ///< the task that awaits this one
    std::exception_ptr failure;

    std::suspend_always initial_suspend() noexcept { return {}; }
    void unhandled_exception() { failure = std::current_exception(); }

    /// Hands over to the waiting task through the run's loop instead of calling
    /// it, so that long chains need no stack.
    struct FinalSuspend {
        bool await_ready() noexcept { return false; }
        template <class P> void await_suspend(std::coroutine_handle<P> ended) noexcept
        {
            ContinueWith(*ended.promise().run, ended.promise().waiting);
        }
        void await_resume() noexcept { }
    };
    FinalSuspend final_suspend() noexcept { return {}; }

    template <class W>
    requires std::derived_from<W, Wait>
    struct WaitSuspend {
        W wait;
        bool isStopped; // a task that has ended itself gets no further, however short the wait
        bool await_ready() { return !isStopped && wait.IsOver(); }
        template <class P> void await_suspend(std::coroutine_handle<P> waiting)
        {
            if (!isStopped) {
                WaitFor(*waiting.promise().run, waiting, wait);
            }
        }
        void await_resume() { wait.End(); }
    };
    template <class W, class Value = std::remove_cvref_t<W>>
    requires std::derived_from<Value, Wait> WaitSuspend<Value> await_transform(W&& wait)
    {
        static_assert(std::is_lvalue_reference_v<W> || !Value::NeedsName,
            "Give this wait a name, then await the name: the compiler would free what its lambda captures twice");
        return { std::forward<W>(wait), IsStopped(*run) };
    }
    /// A task is awaited once; awaiting it uses it up.
    template <class T> TaskSuspend<T> await_transform(Task<T>&& task)
    {
        RequireTask(task.Handle());
        return { std::move(task) };
    }
    template <class T> TaskSuspend<T> await_transform(Task<T>& task) { return await_transform(std::move(task)); }
};

template <class T> struct Promise : PromiseBase {
    std::optional<T> value;
    Task<T> get_return_object();
    template <class V> void return_value(V&& result) { value.emplace(std::forward<V>(result)); }
    T Take()
    {
        if (failure) {
            std::rethrow_exception(failure);
        }
        return std::move(*value);
    }
};

template <> struct Promise<void> : PromiseBase {
    Task<void> get_return_object();
    void return_void() { }
    void Take()
    {
        if (failure) {
            std::rethrow_exception(failure);
        }
    }
};

} // namespace detail

/// Something that takes time, written as a coroutine:
///
///     engine::Task<> Door::Open()
///     {
///         co_await engine::Seconds(0.5f);
///         co_await engine::Until([this] { return key->IsTurned(); });
///         co_await Swing();
///     }
///
/// Nothing happens until it is awaited, given to `Component::StartRoutine`, or to
/// `Start`; then it runs at once up to its first wait. Parameters go by value, and a
/// lambda with captures is never a task.
///
/// GCC 12 frees some temporaries twice when they stand in the same expression as a
/// `co_await`: a lambda that captures more than `this`, numbers and references
/// (a `Ref` is more), a struct filled in braces, and an object made by `?:`. The
/// compiler refuses the first with `Until`, `OnThread` and `Animate`, but can't see it
/// elsewhere. So what takes such an argument gets a name, and the name is awaited:
///
///     const engine::Task<> flight = FlyTo(target, [card] { card->Hide(); });
///     co_await flight;
template <class T> class [[nodiscard]] Task {
public:
    using promise_type = detail::Promise<T>;

    Task() = default;
    explicit Task(std::coroutine_handle<promise_type> handle) : handle(handle) { }
    Task(Task&& other) noexcept : handle(std::exchange(other.handle, nullptr)) { }
    Task& operator=(Task&& other) noexcept
    {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Task()
    {
        if (handle) {
            handle.destroy();
        }
    }

    std::coroutine_handle<promise_type> Handle() const { return handle; }

private:
    std::coroutine_handle<promise_type> handle;
};

template <class T> Task<T> detail::Promise<T>::get_return_object()
{
    return Task<T>(std::coroutine_handle<Promise>::from_promise(*this));
}
inline Task<void> detail::Promise<void>::get_return_object()
{
    return Task<void>(std::coroutine_handle<Promise>::from_promise(*this));
}

/// Calls once the wait is over, unless the task is ended before.
template <class W, class Function> Task<> CallAfter(W wait, Function callback)
{
    co_await wait;
    callback();
}

} // namespace engine
