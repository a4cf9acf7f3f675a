#include <malloc.h>

#include <benchmark/benchmark.h>

#include "Allocations.h"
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
#include "tutorial/StoryMenu.h"

namespace {

constexpr int kBattleFramesPerMinute = 3600;

// Four fully equipped heroes, who never fall, in a mission of plain zombies with that many to a wave.
class LateBattle {
public:
    explicit LateBattle(int zombies) {
        const auto oneKind = std::make_shared<ZombieWaveTemplate>();
        oneKind->zombieHealthRelative[ZombieTypes::Zb_01] = 1;
        mission.model->waveTemplates = {oneKind};
        mission.model->averageZombies = zombies;
        mission.heroesInMission() = HeroesManager::heroRoster().Keys();
        mission.heroesInMission().resize(4);
        MapManager::instance()->HideMap();
        battle.StartMission(mission.missionId());
        StoryMenu::instance()->FinishStory();
    }

    void Step() {
        for (Hero* hero : Party()) hero->currentHealth = hero->GetMaxHealth();
        battle.ResetEnrage();
        Clock::Advance(TimeSpan::FromSeconds(Engine::kFrameSeconds));
        Engine::Step();
    }

    LateGame game;
    Mission& mission = *MissionManager::FindMission(MissionId::Burlington);
    LevelManager& battle = *LevelManager::instance();
};

// A wave that never thins, all of it in play. Damage kills nobody, and whoever a skill kills outright is replaced.
class EndlessFight : LateBattle {
public:
    explicit EndlessFight(int zombies) : LateBattle(zombies), size(zombies) {
        constexpr int kWarmUpFrames = 600;
        battle.ResetZombies();
        for (int i = 0; i < kWarmUpFrames; ++i) Step();
    }

    void Step() {
        if (battle.activeZombies.count() < size) Reinforce();
        LateBattle::Step();
    }

    static int CountInPlay() { return LevelManager::instance()->GetZombies_OrderByHP(-1, true, false).count(); }

private:
    void Reinforce() {
        const int standing = battle.activeZombies.count();
        mission.model->averageZombies = size - standing;
        battle.SpawnWave(WaveType::Standard);
        for (int i = standing; i < battle.activeZombies.count(); ++i) {
            Zombie* zombie = battle.activeZombies[i];
            zombie->hp = zombie->currentHp = 1e30;
            const float x = Random::Range(0.0f, battle.minPositionForTarget);
            zombie->transform().SetPosition({x, 0, battle.GetRandomLane()});
        }
    }

    int size;
};

void BattleFrame(benchmark::State& state) {
    EndlessFight fight(static_cast<int>(state.range()));
    MeasureWarm(state, [&] { fight.Step(); });
    state.counters["zombies"] = EndlessFight::CountInPlay();
}
BENCHMARK(BattleFrame)->Arg(60)->Arg(480)->Iterations(1200)->Unit(benchmark::kMillisecond);

// With the scenery and the HUD, at 540 by 960. The time includes reading the picture back.
void BattleFrameDrawn(benchmark::State& state) {
    constexpr int kWarmUpPictures = 10;
    EndlessFight fight(60);
    const auto drawFrame = [&] {
        const int callsBefore = Batcher::drawCalls();
        fight.Step();
        benchmark::DoNotOptimize(Screen::Capture());
        return Batcher::drawCalls() - callsBefore;
    };
    for (int i = 0; i < kWarmUpPictures; ++i) drawFrame();
    int mostCalls = 0;
    for (auto _ : state) mostCalls = std::max(mostCalls, drawFrame());
    state.counters["mostDrawCalls"] = mostCalls;
    state.counters["zombies"] = EndlessFight::CountInPlay();
}
BENCHMARK(BattleFrameDrawn)->Iterations(200)->UseRealTime()->Unit(benchmark::kMillisecond);

double HeapKilobytes() {
    const struct mallinfo2 heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1024;
}

// Real waves, with their deaths, coins, bosses, hordes, scrolls and saves: the mission's first stages, over and over.
// The heap is read once the pools have filled, and after each half of the hour that follows.
void BattleMemoryOverAnHour(benchmark::State& state) {
    constexpr int kWarmUpMinutes = 10;
    LateBattle fight(60);
    int laps = 0;
    const auto heapAfter = [&](int minutes) {
        for (int frame = 0; frame < minutes * kBattleFramesPerMinute; ++frame) {
            fight.Step();
            if (fight.mission.currentLevel() < fight.mission.nbLevels()) continue;
            fight.battle.SetCurrentLevel(1);
            fight.battle.SetCurrentWave(fight.battle.GetCurrentWaveForLevel());
            ++laps;
        }
        Workers::Settle();
        return HeapKilobytes();
    };
    const double atStart = heapAfter(kWarmUpMinutes);
    for (auto _ : state) {
        state.counters["kBGrownAt30min"] = heapAfter(30) - atStart;
        state.counters["kBGrownAt60min"] = heapAfter(30) - atStart;
    }
    state.counters["kBAtStart"] = atStart;
    state.counters["laps"] = laps;
}
BENCHMARK(BattleMemoryOverAnHour)->Iterations(1)->Unit(benchmark::kSecond);

}  // namespace
