#include <benchmark/benchmark.h>

#include "LateGame.h"
#include "battle/combat/heroes/Hero.h"
#include "battle/driver/LevelManager.h"
#include "battle/zombies/Zombie.h"
#include "engine/render/Batcher.h"
#include "engine/render/Screen.h"
#include "heroes/party/Party.h"
#include "missions/map/MapManager.h"
#include "missions/model/MissionId.h"
#include "missions/model/MissionManager.h"

namespace {

// Four fully equipped heroes against a wave of a given size, all of it in play. Nobody dies, so the load stays even.
class EndlessFight {
public:
    explicit EndlessFight(int zombies) {
        Mission& mission = *MissionManager::FindMission(MissionId::Burlington);
        const auto oneKind = std::make_shared<ZombieWaveTemplate>();
        oneKind->zombieHealthRelative[ZombieTypes::Zb_01] = 1;
        mission.model->waveTemplates = {oneKind};
        mission.model->averageZombies = zombies;
        mission.heroesInMission() = HeroesManager::heroRoster().Keys();
        mission.heroesInMission().resize(4);
        MapManager::instance()->HideMap();

        LevelManager& battle = *LevelManager::instance();
        battle.StartMission(mission.missionId());
        for (Zombie* zombie : battle.activeZombies) {
            zombie->hp = zombie->currentHp = 1e30;
            zombie->transform().SetPosition(battle.ClampPointToPlayArea(battle.GetRandomPointInPlayArea()));
        }
        constexpr int kWarmUpFrames = 600;
        for (int i = 0; i < kWarmUpFrames; ++i) Step();
    }

    static void Step() {
        for (Hero* hero : Party()) hero->InitializeHealth();
        LevelManager::instance()->ResetEnrage();
        Clock::Advance(TimeSpan::FromSeconds(Engine::kFrameSeconds));
        Engine::Step();
    }

private:
    LateGame game;
};

void BattleFrame(benchmark::State& state) {
    const EndlessFight fight(static_cast<int>(state.range()));
    for (auto _ : state) EndlessFight::Step();
    state.counters["zombies"] = LevelManager::instance()->activeZombies.count();
}
BENCHMARK(BattleFrame)->Arg(60)->Arg(480)->Iterations(1200)->Unit(benchmark::kMillisecond);

void BattleFrameDrawn(benchmark::State& state) {
    const EndlessFight fight(60);
    Screen::Capture();
    const int callsBefore = Batcher::drawCalls();
    for (auto _ : state) {
        EndlessFight::Step();
        benchmark::DoNotOptimize(Screen::Capture());
    }
    state.counters["drawCalls"] =
        benchmark::Counter(Batcher::drawCalls() - callsBefore, benchmark::Counter::kAvgIterations);
}
BENCHMARK(BattleFrameDrawn)->Iterations(200)->UseRealTime()->Unit(benchmark::kMillisecond);

}  // namespace
