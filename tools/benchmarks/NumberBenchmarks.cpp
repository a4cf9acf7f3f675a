/*
 * Times one arithmetic operation on neighbouring pairs from a table of random numbers, which is
 * filled before the loop.
 */
#include <benchmark/benchmark.h>

#include "core/numbers/GVNumber.h"
#include "engine/base/Random.h"

namespace {

// Operands of mixed tiers, so that aligning and normalising are measured too.
template <class Operation>
void BigNumbers(benchmark::State& state, Operation operation) {
    RandomGenerator random;
    std::array<GVNumber, 256> numbers;
    for (GVNumber& number : numbers) number = {random.Range(1.f, 999.f), random.Range(0, 4)};
    // Wraps from 255 to 0, just as the table of 256 needs: the last pair is numbers[255] and
    // numbers[0].
    uint8_t next = 0;
    for (auto _ : state) {
        const GVNumber& left = numbers[next++];
        benchmark::DoNotOptimize(operation(left, numbers[next]));
    }
}
BENCHMARK_CAPTURE(BigNumbers, Add, std::plus<>());
BENCHMARK_CAPTURE(BigNumbers, Multiply, std::multiplies<>());

}  // namespace
