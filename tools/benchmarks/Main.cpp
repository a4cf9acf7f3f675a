/*
 * Runs the registered benchmarks without a window or sound, and replaces the global operator new
 * so that each thread counts its own allocations.
 */
#include <cstdlib>
#include <new>

#include "Allocations.h"
#include "engine/platform/Platform.h"

namespace {
thread_local size_t allocationCount = 0;
}

size_t AllocationCount() {
    return allocationCount;
}

void* operator new(size_t size) {
    ++allocationCount;
    // malloc(0) may return null, which would look like a failure, so one byte is asked for
    // instead.
    if (void* memory = std::malloc(size ? size : 1)) return memory;
    throw std::bad_alloc();
}
void operator delete(void* memory) noexcept {
    std::free(memory);
}
void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

int main(int argc, char** argv) {
    Platform::KeepHeapSmall();
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    setenv("ALSOFT_DRIVERS", "null", 1);
    benchmark::Initialize(&argc, argv);
    if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
    benchmark::RunSpecifiedBenchmarks();
    return 0;
}
