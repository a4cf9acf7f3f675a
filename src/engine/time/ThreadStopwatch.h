#pragma once

#include <ctime>

// The processor time that this thread has used since the stopwatch was made. A busy machine does not add to it.
class ThreadStopwatch {
public:
    double seconds() const { return Now() - start; }

private:
    static double Now() {
        timespec used;
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &used);
        return static_cast<double>(used.tv_sec) + static_cast<double>(used.tv_nsec) / 1e9;
    }

    double start = Now();
};
