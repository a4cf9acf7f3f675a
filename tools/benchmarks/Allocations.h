#pragma once

#include <cstddef>

#include <benchmark/benchmark.h>

// How often this thread has called operator new.
size_t AllocationCount();

// Times `step` once it is warm, and reports the allocations of one call as the counter "allocations".
template <class Step>
void MeasureWarm(benchmark::State& state, Step step) {
    constexpr int kWarmUpSteps = 10;
    for (int i = 0; i < kWarmUpSteps; ++i) step();
    const size_t before = AllocationCount();
    for (auto _ : state) step();
    const auto allocations = static_cast<double>(AllocationCount() - before);
    state.counters["allocations"] = allocations / static_cast<double>(state.iterations());
}
