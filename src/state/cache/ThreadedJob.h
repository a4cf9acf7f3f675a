#pragma once

#include <functional>
#include <memory>

// Work that runs once on a worker thread. It must be owned by a shared_ptr, and keeps itself alive until it is done.
class ThreadedJob : public std::enable_shared_from_this<ThreadedJob> {
public:
    virtual ~ThreadedJob() = default;

    // The callback runs on the worker too.
    void Start(std::function<void()> callback = {});

protected:
    virtual void ThreadFunction() = 0;
};
