/*
 * Shares numbered work among threads: each takes the next number from one atomic counter until
 * `count` is reached, so slow items don't hold up the rest. `work` is called from several threads
 * at once and must bear that.
 */
#pragma once

#include <algorithm>
#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

namespace sample {

// Runs work(0) … work(count - 1) on all cores; the first failure is thrown when all are done.
template <class Work>
void inParallel(size_t count, const Work& work) {
    std::atomic<size_t> next = 0;
    std::exception_ptr failure;
    std::mutex guard;
    {
        // The threads are joined when this block ends, so `failure` can be read below without the
        // lock.
        std::vector<std::jthread> workers;
        for (unsigned i = 0; i < std::max(std::thread::hardware_concurrency(), 1u); ++i) {
            workers.emplace_back([&] {
                try {
                    for (size_t item; (item = next++) < count;)
                        work(item);
                } catch (...) {
                    // A worker that fails stops taking items, while the others carry on.
                    const std::lock_guard lock(guard);
                    if (!failure) failure = std::current_exception();
                }
            });
        }
    }
    if (failure) std::rethrow_exception(failure);
}

}  // namespace sample
