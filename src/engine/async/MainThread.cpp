/*
 * Carries work between threads. `Post` queues calls that the main thread takes up in `RunPosted`,
 * while `ThreadPool::Run` gives jobs to a fixed set of workers. Threads outside the pool are
 * counted by `OutsideWork` objects, so that `WaitForEnd` can wait for both. Queue, count and pool
 * are function-local statics, made on first use.
 */
#include "engine/async/MainThread.h"

#include "engine/app/App.h"
#include "engine/app/LastWords.h"
#include "engine/app/Log.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace engine {

namespace {

/// The queue and the workers belong to the process: a thread may still report
/// back while one program ends and, in tests, the next begins. Calls of an ended
/// program are dropped.
struct Posted {
    std::mutex mutex;
    std::vector<std::function<void()>> calls;
    // At first the thread that happens to use the queue first; `Begin` sets it anew.
    std::thread::id mainThread = std::this_thread::get_id();
};

Posted& Queue()
{
    static Posted queue;
    return queue;
}

struct OutsideCount {
    std::mutex mutex;
    std::condition_variable changed;
    int running = 0;
};

OutsideCount& Outside()
{
    static OutsideCount count;
    return count;
}

class Workers {
public:
    Workers()
    {
        // At least eight, also where the number of cores is unknown and given as 0; sixteen cores
        // give sixteen. The threads start in the body, when all members they use are initialised.
        for (unsigned i = 0; i < std::max(8u, std::thread::hardware_concurrency()); ++i) {
            threads.emplace_back([this] { Work(); });
        }
    }
    ~Workers()
    {
        {
            const std::lock_guard lock(mutex);
            // Set under the lock, so that no worker can miss it between testing its condition and
            // falling asleep.
            isEnding = true;
        }
        changed.notify_all();
        for (std::thread& thread : threads) {
            thread.join();
        }
    }
    void Add(std::function<void()> job)
    {
        {
            const std::lock_guard lock(mutex);
            jobs.push_back(std::move(job));
            // Counted together with queueing, so `WaitForAll` cannot see zero while a job is
            // between the queue and its run.
            ++unfinished;
        }
        changed.notify_one();
    }
    void WaitForAll()
    {
        std::unique_lock lock(mutex);
        settled.wait(lock, [this] { return unfinished == 0; });
    }

private:
    void Work()
    {
        LastWords::MakeRoom();
        while (true) {
            std::function<void()> job;
            {
                std::unique_lock lock(mutex);
                changed.wait(lock, [this] { return isEnding || !jobs.empty(); });
                // Woken without a job only when the pool ends. As long as jobs are left they are
                // still taken, even then.
                if (jobs.empty()) {
                    return; // everything that was queued is done
                }
                job = std::move(jobs.front());
                jobs.pop_front();
            }
            // An exception that left the thread would end the whole process.
            try {
                job();
            } catch (...) {
                Log::Exception(std::current_exception());
            }
            job = {}; // what it held goes before anybody hears of its end
            const std::lock_guard lock(mutex);
            if (--unfinished == 0) {
                settled.notify_all();
            }
        }
    }

    std::mutex mutex;
    std::condition_variable changed, settled;
    std::deque<std::function<void()>> jobs;
    int unfinished = 0; // the waiting jobs and those that run
    std::vector<std::thread> threads;
    bool isEnding = false;
};

Workers& Pool()
{
    static Workers workers;
    return workers;
}

} // namespace

void MainThread::Post(std::function<void()> call)
{
    const std::lock_guard lock(Queue().mutex);
    Queue().calls.push_back(std::move(call));
}

void MainThread::Run(std::function<void()> call)
{
    // On the main thread the call runs at once, ahead of those already posted.
    if (IsCurrent()) {
        call();
    } else {
        Post(std::move(call));
    }
}

bool MainThread::IsCurrent()
{
    return std::this_thread::get_id() == Queue().mainThread;
}

void MainThread::RunPosted()
{
    std::vector<std::function<void()>> calls;
    {
        const std::lock_guard lock(Queue().mutex);
        // Taken out in one go, so the calls run without the lock and may post again. What they
        // post waits for the next `RunPosted`.
        calls.swap(Queue().calls);
    }
    for (const auto& call : calls) {
        App::Guard(call);
    }
}

void MainThread::Begin()
{
    std::vector<std::function<void()>> forgotten; // what goes with them may post again, so it goes unlocked
    const std::lock_guard lock(Queue().mutex);
    // Locals go in reverse order, so the lock is released before `forgotten` is destroyed.
    forgotten.swap(Queue().calls);
    Queue().mainThread = std::this_thread::get_id();
}

OutsideWork::OutsideWork()
{
    const std::lock_guard lock(Outside().mutex);
    ++Outside().running;
}

OutsideWork::~OutsideWork()
{
    const std::lock_guard lock(Outside().mutex);
    if (--Outside().running == 0) {
        Outside().changed.notify_all();
    }
}

void OutsideWork::WaitForEnd(double seconds)
{
    // The time limit holds only for the outside threads; the pool is waited for without one. A job
    // of the pool must not call this, since it counts as unfinished itself and would wait forever.
    Pool().WaitForAll();
    std::unique_lock lock(Outside().mutex);
    Outside().changed.wait_for(lock, std::chrono::duration<double>(seconds), [] { return Outside().running == 0; });
}

void ThreadPool::Run(std::function<void()> work)
{
    Pool().Add(std::move(work));
}

} // namespace engine
