#include "contentpack/Parallel.h"

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace contentpack {

void InParallel(std::size_t count, const std::function<void(std::size_t)>& work)
{
    std::atomic<std::size_t> next = 0;
    std::mutex mutex;
    std::exception_ptr failure;
    {
        std::vector<std::jthread> threads;
        const std::size_t most = std::max(1u, std::thread::hardware_concurrency());
        for (std::size_t i = 0; i < std::min(count, most); ++i) {
            threads.emplace_back([&] {
                for (std::size_t item = next++; item < count; item = next++) {
                    try {
                        work(item);
                    } catch (...) {
                        const std::lock_guard lock(mutex);
                        failure = failure == nullptr ? std::current_exception() : failure;
                    }
                }
            });
        }
    }
    if (failure != nullptr) {
        std::rethrow_exception(failure);
    }
}

} // namespace contentpack
