#include "state/cache/ThreadedJob.h"

#include "engine/routines/Workers.h"

void ThreadedJob::Start(std::function<void()> callback) {
    Workers::Submit([job = shared_from_this(), callback = std::move(callback)] {
        job->ThreadFunction();
        if (callback) callback();
    });
}
