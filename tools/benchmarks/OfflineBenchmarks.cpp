/*
 * Times the reckoning of a mission that was left alone for thirty days. The party is made strong
 * and complete once. Each iteration then rewinds the mission and its times, so that it has the
 * whole way to go again.
 */
#include <benchmark/benchmark.h>

#include "LateGame.h"
#include "core/time/TimerUtility.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

namespace {

// The longest mission, from its first wave to its last, with no zombie health remembered.
void ResolveThirtyDaysAway(benchmark::State& state) {
    const LateGame game;
    Mission& mission = *MissionManager::FindMission(MissionId::Seattle_Hard);
    for (const auto& [heroId, hero] : HeroesManager::heroRoster()) {
        hero->HeroSave().currentDPS = GVNumber(1, 50);
        // Every hero gets the damage, but only as many join as the mission takes.
        if (mission.heroesInMission().count() < mission.numberOfHeroes()) mission.heroesInMission().push_back(heroId);
    }
    mission.save->offlineAccelerationSeconds = 50;

    for (auto _ : state) {
        mission.ResetMissionProgress();
        mission.GetDifficultyCurve().regularWave.healthCache.clear();
        mission.save->closedAt = mission.save->offlineTimeStarted = TimerUtility::CurrentTime().AddDays(-30);
        mission.GetOfflineProgression(Mission::GetOfflineProgressionOptions::CurrentProgress);
    }
    state.counters["waves"] = mission.wavesProgressedOffline();
    // A level past the last one means victory. Anything less would have timed a shorter run, so it
    // is reported as an error.
    if (mission.currentLevel() <= mission.nbLevels()) state.SkipWithError("the mission was not won");
}
BENCHMARK(ResolveThirtyDaysAway)->Unit(benchmark::kMillisecond);

}  // namespace
