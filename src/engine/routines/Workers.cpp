#include "engine/routines/Workers.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

namespace {

constexpr size_t kWorkerCount = 3;

struct WorkerPool {
    // Queued work is finished first: it may be a file on its way to the disk.
    ~WorkerPool() {
        Change([&] { closing = true; });
        for (std::thread& thread : threads) thread.join();
    }

    template <class Function>
    void Change(Function change) {
        const std::lock_guard lock(mutex);
        change();
        changed.notify_all();
    }

    void Work() {
        std::unique_lock lock(mutex);
        while (true) {
            changed.wait(lock, [&] { return closing || !jobs.empty(); });
            if (jobs.empty()) return;
            std::function<void()> job = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            std::exchange(job, nullptr)();
            lock.lock();
            --unfinished;
            changed.notify_all();
        }
    }

    std::mutex mutex;
    std::condition_variable changed;
    std::deque<std::function<void()>> jobs;
    std::vector<std::function<void()>> mainThreadJobs;
    std::vector<std::thread> threads;
    int unfinished = 0;
    bool closing = false;
};

// Made before main, so that it outlives the function-local statics that post to it.
WorkerPool workerPool;

}  // namespace

Workers::Pending::Pending() {
    workerPool.Change([] { ++workerPool.unfinished; });
}

Workers::Pending::~Pending() {
    workerPool.Change([] { --workerPool.unfinished; });
}

void Workers::Submit(std::function<void()> job) {
    workerPool.Change([&] {
        ++workerPool.unfinished;
        workerPool.jobs.push_back(std::move(job));
        if (workerPool.threads.size() < kWorkerCount) workerPool.threads.emplace_back(&WorkerPool::Work, &workerPool);
    });
}

void Workers::PostToMainThread(std::function<void()> job) {
    const std::lock_guard lock(workerPool.mutex);
    workerPool.mainThreadJobs.push_back(std::move(job));
}

void Workers::RunMainThreadJobs() {
    std::unique_lock lock(workerPool.mutex);
    const auto jobs = std::exchange(workerPool.mainThreadJobs, {});
    lock.unlock();
    for (const auto& job : jobs) Errors::Guard("background work", job);
}

bool Workers::Settle(double timeoutSeconds) {
    std::unique_lock lock(workerPool.mutex);
    return workerPool.changed.wait_for(lock, std::chrono::duration<double>(timeoutSeconds),
                                       [] { return workerPool.unfinished == 0; });
}
