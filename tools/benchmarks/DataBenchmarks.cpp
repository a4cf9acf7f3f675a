/*
 * Times the codec in both directions on 500 equal records, and the rendering of a tune to sound.
 * Each result goes to DoNotOptimize, so that the compiler cannot drop the work as unused.
 */
#include <benchmark/benchmark.h>

#include "engine/audio/AudioClip.h"
#include "engine/audio/Synthesizer.h"
#include "engine/codec/MessagePack.h"
#include "engine/codec/Records.h"

namespace {

struct SavedGear {
    std::string id = "W_M_SWD_C_02", owner = "Austin", rarity = "2Rare";
    int level = 37, stars = 3, parts = 120;
    int64_t serial = 638448087090000000;
    double power = 1.2345e17;
    bool locked = false, seen = true;
    FIELDS(id, owner, rarity, level, stars, parts, serial, power, locked, seen)
};

void Save500GearRecords(benchmark::State& state) {
    const List<SavedGear> gear(500);
    // The conversion to a Value is timed along with the writing.
    for (auto _ : state) benchmark::DoNotOptimize(MessagePack::Write(ToValue(gear)));
}
BENCHMARK(Save500GearRecords)->Unit(benchmark::kMillisecond);

void Load500GearRecords(benchmark::State& state) {
    // Made once before the loop, so that only the parsing and the conversion back to SavedGear are
    // timed.
    const std::string bytes = MessagePack::Write(ToValue(List<SavedGear>(500)));
    for (auto _ : state) benchmark::DoNotOptimize(FromValue<List<SavedGear>>(MessagePack::Parse(bytes)));
}
BENCHMARK(Load500GearRecords)->Unit(benchmark::kMillisecond);

void SynthesizeBattleTune(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Synthesizer::Render(AudioClip::Load("music_action").recipe()));
}
BENCHMARK(SynthesizeBattleTune)->Unit(benchmark::kMillisecond);

}  // namespace
