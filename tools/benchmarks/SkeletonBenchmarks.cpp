/*
 * Times an engine step with many animated skeletons, and one with many agents walking. The
 * skeleton is built as text and provided as an asset, so its number of bones is free to choose.
 * Both benchmarks fill the scene first, measure through MeasureWarm and reset the engine at the
 * end.
 */
#include "Allocations.h"
#include "engine/base/Assets.h"
#include "engine/physics/NavAgent.h"
#include "engine/skeleton/WorldSkeleton.h"

namespace {

// Every bone turns and every fifth also moves, with a second track over five of them.
const SkeletonData* BusySkeleton(int boneCount) {
    std::string bones = "<bone name='b0'/>", walk, wave;
    for (int i = 0; i < boneCount; ++i) {
        // The parents form a binary tree: b1 and b2 hang on b0, b3 and b4 on b1. With 25 bones the
        // deepest is four steps from the root.
        if (i > 0) bones += fmt::format("<bone name='b{}' parent='b{}' position='1 0'/>", i, (i - 1) / 2);
        walk += fmt::format("b{}.rotate 5, 30, -10, -30, 5\n", i);
        if (i % 5 != 0) continue;
        walk += fmt::format("b{}.move 0 0, 0 1, 0 0\n", i);
        wave += fmt::format("b{}.rotate 0, 20, 0\n", i);
    }
    Assets::Provide("skeletons/benchmark.xml", fmt::format(R"(<skeleton>{}
        <animation name="walk" duration="1">{} event 0.5: STEP</animation>
        <animation name="wave" duration="0.7">{}</animation></skeleton>)",
                                                           bones, walk, wave));
    return SkeletonData::Get("benchmark");
}

void Pose100SkeletonsOf25Bones(benchmark::State& state) {
    const SkeletonData* data = BusySkeleton(25);
    List<Ref<WorldSkeleton>> puppets;
    for (int i = 0; i < 100; ++i) {
        const Ref<WorldSkeleton> puppet = GameObject::Create("Puppet")->AddComponent<WorldSkeleton>();
        puppet->SetData(data);
        // The starts are spread from 0 to 0.99 of the one-second walk, so no two puppets share a
        // pose.
        puppet->state().SetAnimation(0, "walk", true)->SetTime(static_cast<float>(i) / 100);
        // Additive, so that the wave is laid over the walk instead of replacing it.
        puppet->state().SetAnimation(1, "wave", true)->additive = true;
        puppets.push_back(puppet);
    }
    // Long enough for both animations to have looped several times.
    Engine::RunFor(8);
    MeasureWarm(state, [&] {
        Engine::Step();
        for (const Ref<WorldSkeleton>& puppet : puppets) benchmark::DoNotOptimize(&puppet->skeleton().pose());
    });
    Engine::Reset();
}
BENCHMARK(Pose100SkeletonsOf25Bones)->Unit(benchmark::kMillisecond);

void Walk480AgentsInAThrong(benchmark::State& state) {
    for (int i = 0; i < 480; ++i) {
        const Ref<NavAgent> agent = GameObject::Create("Walker")->AddComponent<NavAgent>();
        // Makes 20 rows of 24, two units apart: agent 25 starts at {2, 0, 2}.
        agent->Warp({i / 24 * 2, 0, i % 24 * 2});
        // The 20 agents of a column share one goal, so they press together as they reach it.
        agent->SetDestination({-20, 0, i % 24 * 2});
    }
    MeasureWarm(state, [] { Engine::Step(); });
    Engine::Reset();
}
BENCHMARK(Walk480AgentsInAThrong)->Unit(benchmark::kMillisecond);

}  // namespace
